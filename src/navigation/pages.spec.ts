/*
 * Tests two rules of loadPage: own names only, and parameters not copied.
 */
import { type PageName, loadPage } from './pages';

describe('loadPage', () => {
  it('says which page there is not', async () => {
    // Plain objects inherit this key, so a lookup without hasOwn would find it.
    const fromALink = 'constructor' as PageName;
    await expect(loadPage(fromALink)).rejects.toThrow('There is no page named "constructor"');
  });

  it('hands parameters on by reference', async () => {
    const params = { order: {} };
    expect((await loadPage('AccountBlockedPage', params)).params).toBe(params);
  });
});
