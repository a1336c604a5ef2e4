// The framework's build makes a script of its own for every combination of pages that share some code: hundreds, many of
// them smaller than 1 kB. This joins small ones where no page would load much that it doesn't need, and minifies all of
// them once more, because joining makes names longer.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { transform } from 'esbuild';
import { rollup } from 'rollup';

const dist = join(import.meta.dirname, '../dist');
const page = join(dist, 'index.html');
const html = readFileSync(page, 'utf8');
const [first = ''] = /main-[\w-]+\.js/.exec(html) ?? [];

const build = await rollup({
  input: join(dist, first),
  preserveEntrySignatures: 'allow-extension',
  logLevel: 'warn',
});
const { output } = await build.generate({
  plugins: [
    { name: 'minify', renderChunk: (code) => transform(code, { minify: true, format: 'esm', charset: 'utf8' }) },
  ],
  // In bytes. With more, the sign-in page gets too much code that it doesn't need.
  experimentalMinChunkSize: 1_250,
  // The first script stays as it is. Everybody waits for it, so nothing is joined to it.
  manualChunks: (id) => (id.endsWith(first) ? 'main' : undefined),
  // Browsers keep files with a hash of eight characters.
  entryFileNames: 'main-[hash:8].js',
  chunkFileNames: 'chunk-[hash:8].js',
});
for (const name of build.watchFiles) rmSync(name);
for (const file of output) if (file.type === 'chunk') writeFileSync(join(dist, file.fileName), file.code);
writeFileSync(page, html.replaceAll(first, output[0].fileName));
