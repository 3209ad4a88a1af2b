/*
 * Puts the directive on a submit button inside a real form and records which listeners hear a tap.
 * An idle button has to reach both its own listener and the form, a busy one neither.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BusyDirective } from './busy.directive';

@Component({
  imports: [BusyDirective],
  template: `
    <form (submit)="send($event)">
      <button [busy]="isSaving()" (click)="heard.push('button')">Save</button>
    </form>
  `,
})
class Form {
  readonly isSaving = signal(false);
  readonly heard: string[] = [];

  protected send(event: Event): void {
    event.preventDefault();
    this.heard.push('form');
  }
}

it('takes no second tap while its work runs, and takes them again afterwards', () => {
  const fixture = TestBed.createComponent(Form);
  const { heard, isSaving } = fixture.componentInstance;
  const button: HTMLButtonElement = fixture.nativeElement.querySelector('button');
  // A click submits only a form that is connected to the document.
  document.body.append(fixture.nativeElement);
  const tapWhile = (busy: boolean) => {
    isSaving.set(busy);
    fixture.detectChanges();
    button.click();
    // Returns what was heard and empties the list, so each tap is judged alone.
    return heard.splice(0);
  };

  expect(tapWhile(false)).toEqual(['button', 'form']);
  expect(tapWhile(true)).toEqual([]);
  // The taps are swallowed by the directive, not by a disabled button.
  expect(button.disabled).toBe(false);
  expect(tapWhile(false)).toEqual(['button', 'form']);
});
