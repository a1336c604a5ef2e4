// The framework's build makes a script of its own for every combination of pages that share some code: hundreds, many of
// them smaller than 1 kB. This joins what people wait for when the app starts, and small scripts where no page would load
// much that it doesn't need. Then it minifies all of them once more, because joining makes names longer.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { transform } from 'esbuild';
import { type Plugin, rollup } from 'rollup';

/**
 * The files with which people start, and a form with most kinds of fields. All that such a file imports becomes one script,
 * and what more than `few` pages also need becomes a second one.
 */
const starts = {
  dashboard: 'src/Pages/velmora/dashboard/dashboard-page.ts',
  'sign-in': 'src/Pages/homepage/app-login.ts',
  homepage: 'src/Pages/homepage/homepage-module.ts',
  phone: 'src/native/after-start.ts',
  frame: 'src/app/member-frame.ts',
  form: 'src/shared/transactions/create/create-transaction-ov.ts',
};
const few = 2;
/** In bytes. What isn't a page becomes part of the first script if it adds no more than this. */
const tiny = 2_500;

interface Script {
  bytes: number;
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

const dist = join(import.meta.dirname, '../dist');
const page = join(dist, 'index.html');
const html = readFileSync(page, 'utf8');
const [first = ''] = /main-[\w-]+\.js/.exec(html) ?? [];
const graph = join(dist, 'browser-stats.json');
const { outputs: scripts } = JSON.parse(readFileSync(graph, 'utf8')) as { outputs: Record<string, Script> };
rmSync(graph);

const importsOf = (name: string, kind: string): string[] =>
  (scripts[name]?.imports ?? [])
    .filter((entry) => entry.kind === kind && entry.path in scripts)
    .map(({ path }) => path);

const isPage = (name: string): boolean => scripts[name]?.entryPoint?.startsWith('src/Pages/') ?? false;

/** What becomes the first script. */
const begun = new Set([first]);
/** The script and all that the browser loads with it, besides the first. */
function needsOf(name: string, needs = new Set<string>()): Set<string> {
  if (begun.has(name) || needs.has(name)) return needs;
  needs.add(name);
  for (const path of importsOf(name, 'import-statement')) needsOf(path, needs);
  return needs;
}

const entries = new Map(
  Object.entries(starts).map(([start, source]) => {
    const [name] = Object.entries(scripts).find(([, { entryPoint }]) => entryPoint === source) ?? [];
    if (!name) throw new Error(`scripts/join-scripts.ts: no script begins with ${source}. Was the file renamed?`);
    return [start, name];
  }),
);

// Visitors and members both need these.
const [members, ...visitors] = ['dashboard', 'homepage', 'sign-in'].map((start) => needsOf(entries.get(start) ?? ''));
for (const name of members ?? []) if (visitors.some((needs) => needs.has(name))) begun.add(name);
// The loop also reaches what it adds.
for (const name of begun)
  for (const later of importsOf(name, 'dynamic-import')) {
    const needs = [...needsOf(later)];
    const size = needs.reduce((sum, need) => sum + (scripts[need]?.bytes ?? 0), 0);
    if (size <= tiny && !isPage(later)) for (const need of needs) begun.add(need);
  }

const joined = new Map([...begun].map((name) => [name, 'main']));
const pages = importsOf(first, 'dynamic-import')
  .filter(isPage)
  .map((name) => needsOf(name));
for (const [start, entry] of entries)
  for (const name of needsOf(entry)) {
    const others = pages.filter((page) => page.has(name) && !page.has(entry)).length;
    if (!joined.has(name)) joined.set(name, others > few ? `${start}-kit` : start);
  }

/** Requests a start together with the scripts that it imports. Browsers only notice those once the start is there. */
const together: Plugin = {
  name: 'together',
  renderDynamicImport({ targetChunk, getTargetChunkImports }) {
    if (!targetChunk || !(targetChunk.name in starts)) return null;
    const needs = (getTargetChunkImports() ?? []).flatMap((need) =>
      need.type === 'internal' && !need.chunk.isEntry ? `import(${need.resolvedImportPath})` : [],
    );
    return { left: 'Promise.all([import(', right: `),${needs.join()}]).then(([start])=>start)` };
  },
};

/** Android compiles a script with this line while it arrives, and not each function when it is first called. */
const compileEarly = '//# allFunctionsCalledOnLoad';

const build = await rollup({
  input: join(dist, first),
  preserveEntrySignatures: 'allow-extension',
  logLevel: 'warn',
});
const { output } = await build.generate({
  plugins: [
    together,
    {
      name: 'minify',
      renderChunk: (code) => transform(code, { minify: true, format: 'esm', charset: 'utf8', banner: compileEarly }),
    },
  ],
  // In bytes. With more, pages get too much code that they don't need.
  experimentalMinChunkSize: 1_250,
  manualChunks: (id) => joined.get(basename(id)),
  // Browsers keep files with a hash of eight characters.
  entryFileNames: 'main-[hash:8].js',
  chunkFileNames: 'chunk-[hash:8].js',
});
for (const name of build.watchFiles) rmSync(name);
for (const file of output) if (file.type === 'chunk') writeFileSync(join(dist, file.fileName), file.code);

// Browsers request the first script as soon as they have read its tag. It runs once the whole page is there.
const [tag = ''] = /<script src="main-.*?<\/script>/.exec(html) ?? [];
const named = tag.replace(first, output[0].fileName);
writeFileSync(page, html.replace(tag, '').replace('<link rel="preload"', `${named}$&`));
