import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { SharedService } from '../state/shared.service';

/**
 * For the constructor of a page that shows what others change, too. Runs `step` when the user comes back to the app and
 * to this page. One that lies beneath another, or in another tab, comes up to date in its `ionViewWillEnter`.
 */
export function onResume(step: () => void): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const returns = inject(SharedService).$PageActions.pipe(filter(({ action }) => action === 'RESUMED'));
  returns.pipe(takeUntilDestroyed()).subscribe(() => {
    if (page.getClientRects().length) step(); // none while the page is hidden
  });
}
