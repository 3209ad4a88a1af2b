import type { Page } from '@playwright/test';

type OpenApp = (query: string) => Promise<void>;

/** Opens a page in a modal. The page beneath shows what it hands back, and opens it again. */
export async function ask(page: Page, openApp: OpenApp, modal: string, modalParams: object = {}): Promise<void> {
  await openApp(`as=customer&open=TryPage&params=${encodeURIComponent(JSON.stringify({ modal, modalParams }))}`);
  await askAgain(page);
}

export const askAgain = (page: Page) => page.getByRole('button', { name: 'Open modal' }).click();

export const answer = (page: Page) => page.getByText(/^Answer: /).filter({ visible: true });
