/**
 * Who may use whom. A room uses what stands to its left, never to its right:
 *
 *   device ← core ← ui-kit ← forms ← operations ← areas ← shell
 *
 * Between areas, models and services are open to all; widgets to screens; pages to nobody:
 * they are reached through routes or loaded on demand.
 */
const layers = ['device', 'core', 'ui-kit', 'forms', 'operations', 'files', 'AREAS', 'shell'];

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

const folder = (layer) => (layer === 'AREAS' ? `(${areas.join('|')})` : layer);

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
  },
}));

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
      to: {
        path: '^src/[^/]+/pages/',
        pathNot: '^src/$1/',
        dependencyTypesNot: ['dynamic-import'],
      },
    },
    {
      name: 'widgets-are-for-screens',
      comment: "Services and models don't use another area's widgets.",
      severity: 'error',
      from: { path: '^src/([^/]+)/(model/|[^/]+\\.service\\.ts$)' },
      to: { path: `^src/${folder('AREAS')}/widgets/`, pathNot: '^src/$1/' },
    },
    {
      name: 'application-stands-alone',
      comment: 'The application never uses the stand-in bank, the journeys or the scripts.',
      severity: 'error',
      from: { path: '^src/' },
      to: { path: '^(sandbox|e2e|scripts)/' },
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
