/**
 * The rooms of src on their four floors, the lowest first: no room imports one that comes later. Rooms on the same line
 * don't depend on each other's order.
 */
const floors = {
  base: [
    ['shared/util'],
    ['shared/core'],
    ['shared/http'],
    ['shared/session'],
    ['native'],
    ['shared/outside'],
    ['shared/api'],
  ],
  data: [['shared/money'], ['shared/plans'], ['shared/data']],
  kit: [
    ['shared/pipes'],
    ['shared/directives', 'shared/pixels'],
    ['shared/display'],
    ['shared/page'],
    ['shared/forms'],
    ['shared/overlay'],
    ['shared/change'],
  ],
  /** What several areas show. */
  subjects: [
    [
      'shared/join',
      'shared/settings',
      'shared/share',
      'shared/experts',
      'shared/reviews',
      'shared/timeline',
      'shared/compare',
      'shared/credit',
    ],
    ['shared/premium', 'shared/cards', 'shared/insurance', 'shared/news'],
    ['shared/card-savings'],
    ['shared/accounts', 'shared/improvement', 'shared/credit-lock', 'shared/listing'],
    ['shared/categories'],
    ['shared/goals'],
    ['shared/transactions', 'shared/assets'],
    ['shared/investments'],
  ],
};
/**
 * Flattens one step only: the floor names go, while rooms that share a line stay together as one
 * level. The order of the keys in `floors` is therefore part of the rule. "shared/data" ends one
 * floor and "shared/pipes" begins the next, so the first may not import the second, but the second
 * may import the first.
 */
const rooms = Object.values(floors).flat();

/** The floors of the sample service, the lowest first. */
const serviceFloors = [
  ['core'],
  ['records'],
  ['figures'],
  ['seed'],
  ['state\\.ts'],
  ['accounts', 'credit', 'money', 'offers', 'people', 'public'],
  ['days'],
  ['calls', 'sample', 'widget-values\\.ts'],
  ['handlers'],
];

/** An area is one subject of the product. It owns these folders and files of src/Pages, and imports no other area's. */
const areas = {
  shell: ['error-pages', 'velmora/velmora-app', 'velmora/old-velmora-page'],
  gallery: ['gallery'],
  quillmark: ['quillmark'],
  joining: ['join', 'homepage/(app-login|routes)'],
  settings: ['settings/(?!buy|invoice|billing|.*payment-method)', 'velmora/referral'],
  accounts: ['velmora/accounts-page'],
  credit: ['velmora/(credit-report|credit-analysis|timeline)'],
  budget: ['transactions/budget'],
  sorting: ['transactions/sorting'],
  transactions: ['transactions/(?!budget/|portfolio/|sorting/)'],
  'net-worth': ['velmora/net-worth', 'transactions/portfolio'],
  goals: ['velmora/goal'],
  dashboard: ['velmora/(dashboard|investment|spending/)'],
  identity: ['identity-monitoring'],
  programme: ['tasks'],
  'credit-builder': ['velmora/(credit-builder|store)'],
  reports: ['velmora/(reports|spending-trimmer)'],
  'debt-payoff': ['velmora/debt-payoff-plan'],
  plans: ['premium', 'settings/(buy|invoice|billing|.*payment-method)'],
  stock: ['stock'],
  marketplace: ['marketplace-offer'],
  insurance: ['cheap-car-insurance', 'results'],
  cards: ['cc-details', 'chkg-details'],
  'card-search': ['credit-cards'],
  'best-of': ['best-card'],
  products: ['products'],
  institutions: ['institutions'],
  profiles: ['profile', 'review-conflict'],
  education: ['edu'],
  calculators: ['calculators'],
  news: ['news'],
  public: ['search-page', 'homepage/homepage-'],
  about: ['about'],
};

/**
 * The entries are joined unescaped, so they are pieces of regular expressions, and a literal dot
 * needs its backslash: "core" and "state\\.ts" become "(core|state\.ts)". The parentheses keep the
 * alternatives inside whatever the caller puts around them. Without them, "^src/Pages/a|b" would
 * match a "b" anywhere in a path.
 */
const list = (paths) => `(${paths.join('|')})`;
/**
 * A dependency breaks the rule when its importing file fits `from` and the imported one fits `to`.
 * An empty object sets no condition, so it fits everything. With severity "error", a violation
 * makes the check fail instead of just being printed.
 */
const never = (name, from, to) => ({ name, severity: 'error', from, to });

/** No level imports one above it. `from` and `to` narrow down which imports are meant. */
const upwards = (root, levels, from = {}, to = {}) =>
  levels
    .slice(0, -1)
    .map((side, i) =>
      never(
        `${side.join('-').replaceAll('\\', '')}-imports-nothing-higher`,
        { path: `^${root}/${list(side)}(/|$)`, ...from },
        { path: `^${root}/${list(levels.slice(i + 1).flat())}(/|$)`, ...to },
      ),
    );

/**
 * Makes one rule for each area, so a new entry in `areas` is guarded without further work here.
 */
const apart = Object.entries(areas).map(([area, paths]) => {
  // Nothing closes the pattern, unlike the "(/|$)" in `upwards`, so an entry covers every path
  // that begins with it: "velmora/goal" also takes in "velmora/goals/list.ts". Two areas can share
  // a folder if their patterns exclude each other: the lookahead in `settings` turns down
  // "settings/billing", which `plans` then matches.
  const own = `^src/Pages/${list(paths)}`;
  // Both conditions on the target must hold. `pathNot` leaves imports within the area alone, even
  // between its separate folders, and `path` keeps imports from outside src/Pages out of this
  // rule.
  return never(`${area}-knows-no-other-area`, { path: own }, { path: '^src/Pages/', pathNot: own });
});

// An import is allowed unless one of these rules forbids it, and their order doesn't matter.
// `tsPreCompilationDeps` makes type-only imports count as well, so the rooms of src may not even
// take a type from a higher one. Packages are not followed into their own imports, but they still
// appear as targets, which the rules that name node_modules need.
module.exports = {
  forbidden: [
    ...upwards('src', rooms),
    // Types may come from above, because they are gone when the service runs.
    ...upwards('service', serviceFloors, { pathNot: '\\.spec\\.ts$' }, { dependencyTypesNot: ['type-only'] }),
    ...apart,
    never(
      'every-page-is-in-an-area',
      { path: '^src/Pages/', pathNot: `^src/Pages/${list(Object.values(areas).flat())}` },
      {},
    ),
    never('no-cycles', {}, { circular: true }),
    never('contract-imports-nothing', { path: '^contract/', pathNot: 'cipher.ts' }, { pathNot: '^contract/' }),
    never('only-ciphers-for-the-cipher', { path: '^contract/cipher.ts' }, { pathNot: 'node_modules/@noble/' }),
    never(
      'service-imports-contract-only',
      { path: '^service/', pathNot: ['^service/calls/requests\\.ts$', '\\.spec\\.ts$'] },
      { pathNot: '^(service|contract)/', dependencyTypesNot: ['core'] },
    ),
    never('app-knows-only-the-contract', { path: '^src/' }, { path: '^service/' }),
    never('shared-knows-no-app', { path: '^src/(shared|native)/' }, { path: '^src/(app|Pages|legacy)/' }),
    never('pages-know-no-app', { path: '^src/Pages/' }, { path: '^src/(app|legacy)/' }),
    never('legacy-knows-no-pages', { path: '^src/legacy/' }, { path: '^src/(app|Pages)/' }),
    // The lists are released. The gallery shows them.
    never(
      'pages-import-files-and-no-lists',
      { path: '^src/(app|Pages)/', pathNot: '^src/Pages/gallery/' },
      { path: '^src/shared/.*/index\\.ts$' },
    ),
    never(
      'only-the-device-knows-plugins',
      { path: '^src/', pathNot: '^src/native/device/' },
      { path: 'node_modules/@capacitor' },
    ),
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: true,
    tsConfig: { fileName: 'tsconfig.json' },
  },
};
