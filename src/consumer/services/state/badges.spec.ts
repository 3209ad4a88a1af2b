import { TestBed } from '@angular/core/testing';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { Badges } from './badges';
import { BusinessManagerService } from './business-manager.service';
import { SharedService } from './shared.service';

const clearBadge = vi.fn();
let badges: Badges;

beforeEach(() => {
  localStorage.clear();
  clearBadge.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: GullwingApiService, useValue: { clearBadge } }] });
  badges = TestBed.inject(Badges);
});

it("clears the icon's number for the customer and the kitchens stored on the device", async () => {
  await badges.clearBadges();
  expect(clearBadge).toHaveBeenLastCalledWith([]);

  await TestBed.inject(BusinessManagerService).update({ id: 7 });
  TestBed.inject(BusinessManagerService).clearMemory();
  await badges.clearBadges();
  expect(clearBadge).toHaveBeenLastCalledWith([7]);
});

it('shows no counts after a log-out', () => {
  const shown: unknown[] = [];
  badges.objBadgeCounts.alert = 3;
  TestBed.inject(SharedService).$CountUpdate.subscribe(() => shown.push(badges.objBadgeCounts.alert));
  badges.resetBadges();
  expect(shown).toEqual([0]);
});
