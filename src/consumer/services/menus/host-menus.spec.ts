/*
 * Checks how `HostMenus` completes a menu record: the flag for today's menus, worked out from the
 * start time, and the merge of freshly read details into the record a caller already has.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { IHostOffer } from '../../interfaces/offer';
import { HostApi } from '../backend/host-api';
import { HostMenus } from './host-menus';

it.each([
  [-1, false],
  [1, true],
])('a menu that starts in %s minutes counts as one of today: %s', (minutes, isTodayMenuItem) => {
  TestBed.configureTestingModule({ providers: [{ provide: HostApi, useValue: {} }] });
  const initDate = new Date(Date.now() + minutes * 60_000).toISOString().slice(0, -1); // the server sends no zone
  // Starts with the opposite flag, so the test fails if the method leaves it as it was.
  const menu = { initDate, isTodayMenuItem: !isTodayMenuItem };
  TestBed.inject(HostMenus).setTodaysMenuProp(menu);
  expect(menu.isTodayMenuItem).toBe(isTodayMenuItem);
});

it('keeps the categories of a menu whose details come without', async () => {
  const get = () => of({ status: 'ok', data: { item: { offer: { title: 'Stew' } } } });
  TestBed.configureTestingModule({ providers: [{ provide: HostApi, useValue: { get } }] });
  const menu = { id: 7, title: 'Soup', categories: [2] } as IHostOffer;
  // The title comes from the server, while `[2]` survives because the reply has no
  // `offerCategories`.
  expect(await TestBed.inject(HostMenus).latest(menu)).toEqual({ ...menu, title: 'Stew' });
});
