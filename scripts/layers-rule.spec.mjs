import { Linter } from 'eslint';
import { join } from 'node:path';
import tseslint from 'typescript-eslint';
import { expect, it } from 'vitest';
import { layers } from './layers-rule.mjs';

const SERVICES = 'consumer/services';
const PAGE = 'consumer/pages/offers/offers.page.ts';

it.each([
  // What runs up.
  [`${SERVICES}/menus/menus.ts`, "import { TimePipe } from '../../pipes/time.pipe'", /services lies beneath .*pipes/],
  ['consumer/pipes/time.pipe.ts', "export * from '../components/offer-card'", /beneath/],
  ['consumer/components/offer-card.ts', "import '../../biz/pages/kitchen-tabs/host-tasks'", /beneath/],
  ['biz/providers/auth.service.ts', "export { a } from '../pipes/from-now.pipe'", /beneath/],
  ['platform/camera.ts', "import { Tasks } from '../consumer/services/state/tasks'", /beneath/],
  ['navigation/modals.ts', "import { Profile } from '../platform/profile'", /beneath/],
  ['base/log.ts', "import { type A, b } from '../navigation/modals'", /beneath/],
  [PAGE, "import { StartUp } from '../../../app/start-up'", /beneath/],
  ['app/back-key.ts', "import { home } from '../workbench/look/samples'", /beneath/],
  // What runs down, and what is free.
  [PAGE, "import { Tabs } from '../../services/state/tabs'", undefined],
  [PAGE, "import { MenuFeed } from './menu-feed'", undefined],
  [`${SERVICES}/menus/menus.ts`, "import type { TimeOptions } from '../../pipes/time.pipe'", undefined],
  [`${SERVICES}/menus/menus.ts`, "import { type TimeOptions } from '../../pipes/time.pipe'", undefined],
  [`${SERVICES}/menus/menus.ts`, "import('../../pipes/time.pipe')", undefined],
  ['navigation/pages.ts', "import { NoNetworkPage } from '../consumer/pages/no-network/no-network.page'", undefined],
  ['workbench/try.page.ts', "import { StartUp } from '../app/start-up'", undefined],
  // Pages and pages.
  [PAGE, "import { Dish } from '../offer-detail/dish'", /open each other by name/],
  [PAGE, "import { HostTasks } from '../../../biz/pages/kitchen-tabs/host-tasks'", /open each other by name/],
  // The two kinds of services that the others rest on.
  [`${SERVICES}/state/tabs.ts`, "import { Menus } from '../menus/menus'", /only each other/],
  [
    `${SERVICES}/backend/api.ts`,
    "import { AuthService } from '../../../biz/providers/auth.service'",
    /only each other/,
  ],
  [`${SERVICES}/backend/api.ts`, "import { UserService } from '../state/user.service'", undefined],
  [`${SERVICES}/menus/menus.ts`, "import { UserService } from '../state/user.service'", undefined],
  // The workbench, and folders that nobody gave a layer.
  [PAGE, "import('../../../workbench/try.page')", /open the workbench/],
  ['navigation/pages.ts', "import('../workbench/try.page')", undefined],
  ['helpers/list.ts', "import { dayjs } from '../base/dates'", /in no room/],
])('%s: %s', (file, code, message) => {
  const filename = join(import.meta.dirname, '../src', file);
  const config = {
    files: ['**/*.ts'],
    languageOptions: { parser: tseslint.parser },
    plugins: { kitchnest: { rules: { layers } } },
    rules: { 'kitchnest/layers': 'error' },
  };
  const reports = new Linter().verify(code, config, { filename });
  expect(reports.map((report) => report.message)).toEqual(message ? [expect.stringMatching(message)] : []);
});
