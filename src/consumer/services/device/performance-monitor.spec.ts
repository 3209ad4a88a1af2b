import { TestBed } from '@angular/core/testing';
import { Analytics } from '../../../platform/analytics';
import { PerformanceMonitor } from './performance-monitor';

afterEach(() => vi.unstubAllGlobals());

it('reports how long the first tap waited, also when the measurements fail to start', async () => {
  let measured: (list: { getEntries(): object[] }) => void = () => undefined;
  const observe = vi.fn();
  vi.stubGlobal(
    'PerformanceObserver',
    class {
      observe = observe;
      constructor(callback: typeof measured) {
        measured = callback;
      }
    },
  );
  const logEvent = vi.fn().mockResolvedValue(undefined);
  const measurePerformance = vi.fn().mockRejectedValue(new Error('offline'));
  TestBed.configureTestingModule({ providers: [{ provide: Analytics, useValue: { logEvent, measurePerformance } }] });

  TestBed.inject(PerformanceMonitor).initPerformanceMonitor();
  measured({ getEntries: () => [{ name: 'pointerdown', startTime: 100.2, processingStart: 112.9 }] });

  expect(observe).toHaveBeenCalledWith({ type: 'first-input', buffered: true });
  const details = { label: 'pointerdown', value: 13, non_interaction: true };
  expect(logEvent).toHaveBeenCalledExactlyOnceWith('Perf Metrics', 'first-input-delay', details);
});
