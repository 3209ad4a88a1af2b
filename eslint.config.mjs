/*
 * Sets the lint rules for the app, its tests and its templates. ESLint goes through the entries
 * from top to bottom and merges those whose files match. When two entries set the same rule for
 * one file, the later one replaces the options of the earlier one. The broad entries for all
 * TypeScript therefore come first and the narrower bans on imports and globals follow, with the
 * files that may break a ban named under ignores.
 */
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';
import { layers } from './scripts/layers-rule.mjs';

/**
 * Imports are banned under two rule names on purpose. A page matches both the dayjs entry and the
 * host-api entry; under one name the second list would replace the first, and pages could import
 * dayjs again.
 */
export default tseslint.config(
  { ignores: ['.angular', 'android', 'dist', 'ios', 'node_modules', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended],
    rules: {
      '@typescript-eslint/consistent-type-imports': ['error', { fixStyle: 'inline-type-imports' }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      // Pages are named by the table that opens them, and some of those names have no suffix.
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/directive-class-suffix': 'off',
      // Shared components report what the user did through one output, onAction.
      '@angular-eslint/no-output-on-prefix': 'off',
      'no-restricted-imports': ['error', { name: 'dayjs', message: 'src/base/dates.ts has it, set up.' }],
      'no-restricted-properties': [
        'error',
        { property: 'randomUUID', message: 'Browsers lack it on pages without TLS; src/base/new-guid.ts works there.' },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['src/**/*.spec.ts', 'src/testing/**'],
    plugins: { kitchnest: { rules: { layers } } },
    rules: { 'kitchnest/layers': 'error' },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.spec.ts', 'src/platform/web-storage.ts'],
    rules: {
      'no-restricted-globals': ['error', { name: 'localStorage', message: 'webStorage of src/platform never fails.' }],
    },
  },
  {
    files: ['src/**/{pages,modals,components}/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        { patterns: [{ group: ['**/host-api'], message: 'HostMenus, HostOrders and their like know the endpoints.' }] },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
