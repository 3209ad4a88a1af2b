// Builds the app: `node scripts/build-app.mjs production`, or `sandbox`, with what else `ng build` may be told.
process.env.NG_BUILD_OPTIMIZE_CHUNKS = '1'; // one script to start with, not dozens that ask for each other
process.argv.splice(2, 0, 'build', '--configuration');
await import('@angular/cli/bin/ng.js');
