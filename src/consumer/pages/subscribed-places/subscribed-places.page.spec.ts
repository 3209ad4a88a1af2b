import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { NavStack } from '../../../navigation/nav-stack';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { LocationService } from '../../services/device/location.service';
import { PlaceService } from '../../services/kitchens/place.service';
import { SubscribedPlacesPage } from './subscribed-places.page';

const reply = (ids: number[], hasNextPage = false) => {
  const items = ids.map((id) => ({ id, locationKey: 'home', isSubscribed: true }) as IPlace);
  return of({ status: 'ok', data: { items, hasNextPage } });
};

describe('SubscribedPlacesPage', () => {
  const getCurrentLocation = vi.fn();
  const server = { getSubscribedBusinesses: vi.fn(), getPlacesfeed: vi.fn() };
  const refresher = { complete: vi.fn() };
  const ids = (list: { rows: readonly IPlace[] }) => list.rows.map(({ id }) => id);

  const open = async () => {
    const page = TestBed.createComponent(SubscribedPlacesPage).componentInstance;
    await page.ngOnInit();
    return page;
  };

  beforeEach(() => {
    vi.resetAllMocks();
    getCurrentLocation.mockResolvedValue({ coords: { latitude: 1, longitude: 2 } });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: NavStack, useValue: {} },
        { provide: PlaceService, useValue: { follow: async () => false } },
        { provide: GullwingApiService, useValue: server },
        { provide: LocationService, useValue: { getCurrentLocation } },
      ],
    });
    TestBed.overrideComponent(SubscribedPlacesPage, { set: { template: '', imports: [] } });
  });

  it('suggests kitchens as long as it finds none that are followed, and keeps those it has suggested', async () => {
    server.getSubscribedBusinesses.mockReturnValue(reply([]));
    server.getPlacesfeed.mockReturnValueOnce(reply([7, 8, 7])).mockReturnValueOnce(reply([8, 9]));
    const page = await open();
    expect(ids(page['suggested'])).toEqual([7, 8]);
    await page['pull'](refresher as never);
    expect(ids(page['suggested'])).toEqual([7, 8, 9]);

    server.getSubscribedBusinesses.mockReturnValue(reply([7]));
    await page['pull'](refresher as never);
    expect(ids(page['followed'])).toEqual([7]);
    expect(server.getPlacesfeed).toHaveBeenCalledTimes(2);
  });

  it('asks for the position again where it had none', async () => {
    getCurrentLocation.mockRejectedValueOnce(new Error('no fix'));
    server.getSubscribedBusinesses.mockReturnValue(reply([7]));
    const page = await open();
    expect(page['followed'].hasFailed).toBe(true);
    await page['pull'](refresher as never);
    expect(ids(page['followed'])).toEqual([7]);
  });

  it('misses no kitchen of the next page when one is left', async () => {
    server.getSubscribedBusinesses.mockReturnValueOnce(reply([1, 2], true)).mockReturnValueOnce(reply([2, 3]));
    const page = await open();
    await page['onActionPerform']({ action: 'UNSUBSCRIBE', place: page['followed'].rows[0] });
    expect(ids(page['followed'])).toEqual([2, 3]);
    expect(server.getSubscribedBusinesses.mock.calls.map(([{ pageNumber }]) => pageNumber)).toEqual([1, 1]);
  });
});
