/*
 * Runs the lookup against a sandbox backend that records requests, to show that one load of the
 * catalogue serves the lookups after it.
 */
import { TestBed } from '@angular/core/testing';
import { startSandbox } from '../../testing/sandbox';
import { CategoriesService } from './categories.service';

describe('CategoriesService', () => {
  let sandbox: Awaited<ReturnType<typeof startSandbox>>;

  beforeAll(async () => {
    sandbox = await startSandbox();
  });
  afterAll(() => sandbox.stop());

  it('loads the catalogue at the first lookup and gives the first category for an unknown id', async () => {
    TestBed.configureTestingModule({ providers: [sandbox.provideHttp()] });
    const categories = TestBed.inject(CategoriesService);
    // Empties the list of requests, so that the count at the end holds just what the two lookups
    // sent.
    await sandbox.control('DELETE', '/requests');
    expect(await categories.getCategoryById(12)).toMatchObject({ id: 12, title: 'Indian' });
    expect(await categories.getCategoryById(999)).toMatchObject({ id: 1, title: 'Asian' });
    expect(await sandbox.control('GET', '/requests')).toHaveLength(1);
  });
});
