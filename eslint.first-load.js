/*
 * The framework's modules lie whole in the first load, with all that any screen takes from them,
 * however late that screen comes. These features would grow it, and each has a way that is there.
 */
const why = 'It would grow the first load.';

const refused = (name, instead, which = {}) => ({
  name,
  ...which,
  message: `${why} ${instead}`,
  allowTypeImports: true,
});

const reading = 'Read with fetchOnce, Load or toSignal.';
const models = 'Use the control models, or [value] and (input).';

const imports = [
  refused(
    '@angular/common',
    'Use @if, @for, [class] and [style], and core/dates, core/money and ui-kit/pipes.',
    {
      allowImportNames: [
        'AsyncPipe',
        'DOCUMENT',
        'Location',
        'LocationStrategy',
        'NgComponentOutlet',
        'NgTemplateOutlet',
      ],
    },
  ),
  refused('@angular/common/http', reading, { importNames: ['httpResource'] }),
  refused('@angular/core', reading, { importNames: ['resource'] }),
  refused('@angular/core/rxjs-interop', reading, { importNames: ['rxResource'] }),
  refused('@angular/forms', models, {
    importNames: ['FormBuilder', 'FormsModule', 'NgForm', 'NgModel', 'NonNullableFormBuilder'],
  }),
  refused('@angular/forms/signals', models),
  refused('@angular/router', 'Import RouterLink by itself.', { importNames: ['RouterModule'] }),
];

export default [
  {
    files: ['src/**/*.ts'],
    // None of these is in a release: of the showcase it has a few pages.
    ignores: [
      '**/*.test.ts',
      '**/testing/**',
      'src/devtools/pages/**',
      '!src/devtools/pages/{alerts-showcase,controls,dev-tools-layout,sandbox}-page/**',
    ],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: imports,
          patterns: [
            { regex: '^@angular/.*animations', message: `${why} Use styles and animate.enter.` },
            { regex: '^@angular/common/locales', message: `${why} Use core/dates and core/money.` },
            {
              // What the toolkit's shared entries re-export lies in the first load, too.
              regex:
                '^@ionic/angular/(ion-(modal|popover|menu|nav|tabs|back-button|router-link|select)|(action-sheet|alert|loading|menu|modal|popover|toast)-controller)',
              message: `${why} Use the kit's modals, sheets, toasts and headers.`,
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    rules: {
      'no-restricted-syntax': [
        'error',
        { selector: 'DeferredBlock', message: `${why} Load by a route or with import().` },
        { selector: 'Icu, Element[i18n], TextAttribute[i18n]', message: `${why} Write Russian.` },
      ],
    },
  },
];
