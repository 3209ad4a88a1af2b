/*
 * Renders the filter page inside a fake modal and drives it by its visible buttons, so the
 * template is tested along with the class. The rows marked as checked tell what is chosen, and the
 * modal's dismiss mock tells what the page hands back. No translations are loaded, so the tests
 * find texts by their keys.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import '../../theme/icons';
import { OffersFilterPage } from './offers-filter.page';

function open(params: Partial<OffersFilterPage>) {
  const fixture = TestBed.createComponent(OffersFilterPage);
  const element: HTMLElement = fixture.nativeElement;
  const modal = Object.assign(document.createElement('ion-modal'), { dismiss: vi.fn() });
  modal.append(element);
  // Must come before the first detectChanges, which runs ngOnInit: that is where preselect decides
  // whether the opener's values survive.
  Object.assign(fixture.componentInstance, params);
  fixture.detectChanges();
  const chosen = () => Array.from(element.querySelectorAll('[aria-checked=true]'), (row) => row.textContent.trim());
  const tap = (name: string) => {
    const buttons = Array.from(element.querySelectorAll('button'));
    // The label is compared too, for a button that shows an icon and no text.
    buttons.find((button) => [button.textContent.trim(), button.ariaLabel].includes(name))!.click();
    fixture.detectChanges();
  };
  return { chosen, tap, dismiss: modal.dismiss };
}

describe('OffersFilterPage', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideTranslateService()] }));

  it('starts from the newest in a grid and hands back what was chosen', async () => {
    const { chosen, tap, dismiss } = open({});
    expect(chosen()).toEqual(['NEWEST', 'GRID_VIEW']);
    tap('NEAREST');
    expect(chosen()).toEqual(['NEAREST', 'GRID_VIEW']);
    tap('APPLY');
    await vi.waitFor(() => expect(dismiss).toHaveBeenCalledWith({ orderby: 'distance', viewType: 'grid' }));
  });

  it("keeps the opener's order, also one that it does not offer", async () => {
    const { chosen, tap, dismiss } = open({ preselect: true, orderby: 'expiring_soon', viewType: 'grid' });
    tap('LIST_VIEW');
    // No row stands for 'expiring_soon', so the order group has nothing checked.
    expect(chosen()).toEqual(['LIST_VIEW']);
    tap('APPLY');
    await vi.waitFor(() => expect(dismiss).toHaveBeenCalledWith({ orderby: 'expiring_soon', viewType: 'list' }));
  });

  it('hands nothing back when it is closed', async () => {
    const { tap, dismiss } = open({});
    tap('NEAREST');
    tap('CLOSE');
    await vi.waitFor(() => expect(dismiss).toHaveBeenCalledWith(undefined));
  });
});
