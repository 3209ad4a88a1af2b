import { ElementRef, inject } from '@angular/core';

/**
 * For a page's own field: gives what marks a field of its form, by name, as refused and puts the cursor there. The mark
 * goes with the next key.
 */
export function refuseField(): (name: string) => void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  return (name) => {
    const field = page.querySelector<HTMLInputElement>(`:is(input, textarea)[name="${name}"]`);
    if (!field) return;
    field.ariaInvalid = 'true';
    field.addEventListener('input', () => (field.ariaInvalid = null), { once: true });
    field.focus();
  };
}
