/*
 * Builds the dependency-cruiser rules that make imports between the folders of src run one way.
 * The folder names listed here are first checked against the disk, then turned into strings that
 * serve as regular expressions. The rules put these strings together as their `from` and `to`
 * sides, and a dependency that matches both sides is an error. A new folder or a new naming habit
 * therefore belongs in the constants, from which the rules follow.
 */
import { readdirSync } from 'node:fs';
import { waitingFiles } from './scripts/tools/waiting-files.js';

/**
 * Who may use whom. A room uses what stands to its left, never to its right:
 *
 *   device ← core ← ui-kit ← forms ← operations ← files ← areas ← shell
 *
 * Areas need each other in circles, so among them the kind of a file counts:
 *
 *   models ← request services and caches ← managers ← screens (widgets/ and pages/)
 *
 * Whatever is needed against that order is reached by a route or loaded on use, with `import()`.
 */
const layers = ['device', 'core', 'ui-kit', 'forms', 'operations', 'files', 'AREAS', 'shell'];

/**
 * The order carries no meaning here, unlike in `layers`: the names become alternatives of one
 * pattern and stand together where `layers` says AREAS.
 */
const areas = [
  'auth',
  'products',
  'dashboard',
  'cards',
  'accounts-deposits',
  'loans',
  'payments',
  'fps',
  'transfers',
  'payment-orders',
  'templates',
  'history',
  'settings-profile',
  'communication',
  'loyalty',
  'self-employed',
  'card-issue',
  'loan-applications',
  'other',
  'updates',
  'devtools',
];

/** Holds no code. */
const styles = 'styles';

// Runs as soon as the configuration is loaded. A folder missing from the lists would match no
// layer pattern and so escape those rules unnoticed; the error stops the run instead. Loose files
// in src are not checked.
for (const entry of readdirSync(new URL('src', import.meta.url), { withFileTypes: true })) {
  if (entry.isDirectory() && ![...layers, ...areas, styles].includes(entry.name)) {
    throw new Error(`No rule knows src/${entry.name}: list it among the rooms or the areas`);
  }
}

/**
 * 'core' stays 'core', while 'AREAS' becomes '(auth|products|…)'. The brackets also capture which
 * area matched.
 */
const folder = (layer) => (layer === 'AREAS' ? `(${areas.join('|')})` : layer);

/**
 * The captured area is the first group of the pattern, and 'flows-stay-in-their-area' relies on
 * that: its `$1` stands for the area of the importing file. A group placed before it would break
 * the rule.
 */
const area = `^src/${folder('AREAS')}/`;
const screens = '/(pages|widgets)/';
/**
 * Matches the end of a path, so both card-manager.ts and card-manager.service.ts count as
 * managers.
 */
const managers = 'manager(\\.service)?\\.ts$';
const tests = '\\.test\\.ts$|/testing/';
/**
 * Exempt as importers in 'services-use-no-flow', so a routes file may name a page or a manager
 * directly.
 */
const wiring = '\\.routes\\.ts$|/provide-[^/]+\\.ts$';
/** Neither brings code along when the file is loaded. */
const onUse = ['dynamic-import', 'type-only'];

/** Not in a release, or not brought along by an import. */
const apart = '^src/(devtools/|device/emulat|globals\\.d\\.ts|test-setup)|\\.worker\\.ts$';
/**
 * Entries are written without src/ and .ts, and their dots are escaped: 'cards/a.service' matches
 * src/cards/a.service.ts alone. Two rules use the pattern: one excuses these files for being
 * unreachable, the other reports them once they are reached.
 */
const waiting = `^src/(${Object.values(waitingFiles).flat().join('|').replaceAll('.', '\\.')})\\.ts$`;

/**
 * The last layer has nothing to its right and gets no rule, so eight layers give seven. For
 * 'files' the forbidden side is ^src/((auth|…)|shell)/.
 */
const layerRules = layers.slice(0, -1).map((layer, index) => ({
  name: `layer-${layer.toLowerCase()}`,
  comment: `${layer} must not use what stands to its right.`,
  severity: 'error',
  from: { path: `^src/${folder(layer)}/` },
  to: {
    path: `^src/(${layers
      .slice(index + 1)
      .map(folder)
      .join('|')})/`,
    // The stage on which every area tests its pages.
    pathNot: '^src/shell/testing/',
  },
}));

/**
 * In a `to` side, `$1` is what the first group of `from` captured: a file in src/cards/ may import
 * src/cards/pages/ but not src/loans/pages/. Rules with `reachable` follow whole chains from
 * main.ts, not single imports. `tsPreCompilationDeps` keeps type-only imports in view, which the
 * rules that tell them apart depend on.
 */
export default {
  forbidden: [
    ...layerRules,
    {
      name: 'no-cycles',
      comment: 'Two files that need each other share a third one.',
      severity: 'error',
      from: { path: '^(src|sandbox|e2e|scripts)/' },
      to: { circular: true, viaOnly: { dependencyTypesNot: ['dynamic-import'] } },
    },
    {
      name: 'pages-are-reached-by-routes',
      comment: "Another area's pages are reached through routes or loaded on demand.",
      severity: 'error',
      from: { path: '^src/([^/]+)/' },
      to: { path: '^src/.+/pages/', pathNot: '^src/$1/', dependencyTypesNot: ['dynamic-import'] },
    },
    {
      name: 'products-lie-below-the-main-page',
      comment: 'What all products share knows nothing of the main page.',
      severity: 'error',
      from: { path: '^src/products/' },
      to: { path: '^src/dashboard/' },
    },
    {
      name: 'services-use-no-flow',
      comment: 'Models, caches and request services use no manager and no screen.',
      severity: 'error',
      from: { path: area, pathNot: [screens, managers, tests, wiring] },
      to: {
        path: [`${area}.*(pages|widgets)/`, `${area}.*${managers}`],
        dependencyTypesNot: onUse,
      },
    },
    {
      name: 'flows-stay-in-their-area',
      comment: "A manager reaches another area's flow by a route, or loads it on use.",
      severity: 'error',
      from: { path: `${area}.*${managers}`, pathNot: screens },
      to: {
        path: [`${area}.*widgets/`, `${area}.*${managers}`],
        pathNot: '^src/$1/',
        dependencyTypesNot: onUse,
      },
    },
    {
      name: 'stages-are-for-tests',
      severity: 'error',
      from: { path: '^src/', pathNot: [tests, '^src/test-setup'] },
      to: { path: '^src/.+/testing/' },
    },
    {
      name: 'application-stands-alone',
      comment: 'The application never uses the stand-in bank, the journeys or the scripts.',
      severity: 'error',
      from: { path: '^src/', pathNot: '\\.test\\.ts$' },
      to: { path: '^(sandbox|e2e|scripts)/' },
    },
    {
      name: 'only-its-types',
      comment: 'The stand-in bank speaks the types of the application, and runs without its code.',
      severity: 'error',
      from: { path: '^(sandbox|e2e|scripts)/' },
      to: { path: '^src/', dependencyTypesNot: ['type-only'] },
    },
    {
      name: 'a-client-reaches-it',
      comment: 'Delete what nobody needs. scripts/tools/waiting-files.js lists what still waits.',
      severity: 'error',
      from: { path: '^src/main\\.ts$' },
      to: { path: '^src/', pathNot: [tests, apart, waiting], reachable: false },
    },
    {
      name: 'it-waits-no-longer',
      comment: 'A client reaches this file: take it off the list of those that wait.',
      severity: 'error',
      from: { path: '^src/main\\.ts$' },
      to: { path: waiting, reachable: true },
    },
    {
      name: 'no-unresolved',
      severity: 'error',
      from: {},
      to: { couldNotResolve: true },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: true,
    tsConfig: { fileName: 'tsconfig.json' },
    enhancedResolveOptions: {
      exportsFields: ['exports'],
      conditionNames: ['import', 'require', 'node', 'default', 'types'],
    },
  },
};
