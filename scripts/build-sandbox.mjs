import { build } from 'esbuild';

await build({
  entryPoints: ['sandbox/main.ts'],
  outfile: process.argv[2] ?? 'dist/sandbox/main.mjs',
  bundle: true,
  platform: 'node',
  format: 'esm',
  target: 'node20',
  // Packages written for CommonJS call require at run time.
  banner: { js: "import { createRequire } from 'node:module'; const require = createRequire(import.meta.url);" },
  logLevel: 'warning',
});

// The stand-in for the map service runs in the browser.
await build({
  entryPoints: ['sandbox/maps/browser/main.ts'],
  outfile: 'dist/sandbox/maps.js',
  bundle: true,
  minify: true,
  target: 'es2022',
  logLevel: 'warning',
});
