import { Injectable, inject } from '@angular/core';
import { Analytics } from '../../../platform/analytics';

/** Uncalled: measures how long pages, requests and the first tap take. */
@Injectable({ providedIn: 'root' })
export class PerformanceMonitor {
  private readonly analytics = inject(Analytics);

  /** Also reports how long the user's first tap or key had to wait for the app. */
  initPerformanceMonitor(): void {
    this.analytics.measurePerformance().catch(() => undefined);
    const observer = new PerformanceObserver((list) => {
      for (const input of list.getEntries() as PerformanceEventTiming[]) this.reportDelay(input);
    });
    observer.observe({ type: 'first-input', buffered: true });
  }

  private reportDelay({ name, startTime, processingStart }: PerformanceEventTiming): void {
    const details = { label: name, value: Math.round(processingStart - startTime), non_interaction: true };
    this.analytics.logEvent('Perf Metrics', 'first-input-delay', details).catch(() => undefined);
  }
}
