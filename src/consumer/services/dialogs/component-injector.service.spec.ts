import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ComponentInjectorService } from './component-injector.service';

@Component({ selector: 'app-note', template: 'Hello' })
class Note {}

it('puts a component into the document, talks to it and takes it away again', () => {
  vi.useFakeTimers();
  const service = TestBed.inject(ComponentInjectorService);
  const heard: unknown[] = [];
  service.communicator.subscribe((message) => heard.push(message));

  service.createComponent(Note, 7);
  expect(document.querySelector('body > app-note')?.textContent).toBe('Hello');
  vi.advanceTimersByTime(300);
  service.destroy('DONE');

  expect(document.querySelector('app-note')).toBeNull();
  expect(heard).toEqual([
    { action: 'INPUT', data: 7 },
    { action: 'OUTPUT', data: 'DONE' },
  ]);
  vi.useRealTimers();
});
