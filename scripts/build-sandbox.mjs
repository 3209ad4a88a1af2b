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

// For the browser: the stand-in for the map service, the control page, and the look of all small pages.
await build({
  entryPoints: {
    maps: 'sandbox/maps/browser/main.ts',
    control: 'sandbox/site/control/main.ts',
    look: 'sandbox/site/site.css',
  },
  outdir: 'dist/sandbox',
  external: ['/site/*'],
  bundle: true,
  minify: true,
  target: 'es2022',
  logLevel: 'warning',
});
