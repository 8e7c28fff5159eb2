import angular from 'angular-eslint';
import importSort from 'eslint-plugin-simple-import-sort';
import tseslint from 'typescript-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import firstLoad from './eslint.first-load.js';

/** Only the one cleaner may mark markup or an address as trusted. */
const trust = {
  selector: 'CallExpression[callee.property.name=/^bypassSecurityTrust/]',
  message: 'Only the cleaner in core/markup marks markup or addresses as trusted.',
};

/** So that every modal is told of its end, and closes nothing but itself. */
const frames = {
  selector: "CallExpression[callee.property.name='showModal']",
  message: 'Open a modal with openModal or askInModal of core/modal.',
};

/** Node runs the stand-in bank and the scripts as they are, and only leaves their types out. */
const asNodeRunsIt = [
  {
    selector: 'TSEnumDeclaration, TSParameterProperty',
    message: 'Node can leave out types, and has nothing to put in the place of this.',
  },
  {
    selector: 'ImportDeclaration > Literal[value=/^\\.(?!.*\\.(ts|js|json)$)/]',
    message: "Node looks for a file of exactly this name: end it in '.ts'.",
  },
];

export default defineConfig(
  globalIgnores(['dist', 'android', 'ios', '.angular', 'test-results', 'playwright-report']),
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    languageOptions: {
      parserOptions: {
        project: ['tsconfig.app.json', 'tsconfig.test.json', 'tsconfig.node.json'],
        tsconfigRootDir: import.meta.dirname,
      },
    },
    plugins: { 'import-sort': importSort },
    rules: {
      // One order, without blank lines: Node, packages, other rooms, the file's own room.
      'import-sort/imports': [
        'error',
        { groups: [['^\\u0000', '^node:', '^@?\\w', '^@bank/', '^\\.']] },
      ],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-empty-function': 'off',
      // A promise is awaited, handled, or marked with `void` where its failure is told elsewhere.
      '@typescript-eslint/no-floating-promises': [
        'error',
        {
          allowForKnownSafeCalls: [
            { from: 'package', package: 'node:test', name: ['test', 'describe', 'it', 'suite'] },
          ],
        },
      ],
      'no-eval': 'error',
      'no-new-func': 'error',
      'no-restricted-syntax': ['error', trust],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/directive-class-suffix': 'off',
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      // The kit's inputs and outputs carry the names that screens already use.
      '@angular-eslint/no-input-rename': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
      // Through its main entry, whatever any screen takes from the toolkit lands in the first load.
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              message: "Import each piece from its own entry: '@ionic/angular/ion-button'.",
              allowTypeImports: true,
            },
          ],
        },
      ],
      // Diagnostics go through the logger, which is silent in a release.
      'no-console': 'error',
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['src/{core,ui-kit,operations}/**', 'src/**/*.test.ts', 'src/**/testing/**'],
    rules: { 'no-restricted-syntax': ['error', trust, frames] },
  },
  {
    files: ['**/*.ts'],
    ignores: ['src/**'],
    rules: {
      'no-restricted-syntax': ['error', trust, ...asNodeRunsIt],
      '@typescript-eslint/consistent-type-imports': ['error', { disallowTypeAnnotations: false }],
    },
  },
  {
    files: ['src/core/markup/markup-cleaner.ts'],
    rules: { 'no-restricted-syntax': 'off' },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
  firstLoad,
);
