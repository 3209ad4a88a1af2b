/*
 * Checks that the buttons emit an index only when the selection moves to another existing button,
 * by a tap or by a command of the page.
 */
import { TestBed } from '@angular/core/testing';
import { ToggleTextButtonsComponent } from './toggle-text-buttons.component';

it('reports only changes, whether they come from a tap or the page', () => {
  // Gives each button a width of 150, so the second one must start at 150.
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockReturnValue({ width: 150 } as DOMRect);
  const buttons = [{ text: 'Menu', isActivated: true }, { text: 'Orders' }];
  const fixture = TestBed.createComponent(ToggleTextButtonsComponent);
  fixture.componentRef.setInput('buttons', buttons);
  // Renders, so that the buttons exist and are measured before the first tap.
  TestBed.tick();
  const chosen: number[] = [];
  fixture.componentInstance.onChange.subscribe((index) => chosen.push(index));
  const tap = (index: number) => fixture.nativeElement.querySelectorAll('button')[index].click();
  const switchTab = (data: number) => {
    fixture.componentRef.setInput('actionInput', { action: 'SWITCH_TAB', data });
    fixture.detectChanges();
  };

  // Already selected, so this tap must emit nothing.
  tap(0);
  tap(1);
  expect(chosen).toEqual([1]);
  expect(buttons).toEqual([
    { text: 'Menu', isActivated: false, marginleft: 0 },
    { text: 'Orders', isActivated: true, marginleft: 150 },
  ]);

  switchTab(0);
  // There is no button 7: the selection is dropped, but nothing is emitted.
  switchTab(7);
  expect(chosen).toEqual([1, 0]);
  expect(buttons.some((button) => button.isActivated)).toBe(false);
});
