import {
  ApplicationRef,
  type ComponentRef,
  DOCUMENT,
  EnvironmentInjector,
  Injectable,
  type Type,
  createComponent,
  inject,
} from '@angular/core';
import { Subject } from 'rxjs';

/** Uncalled: puts a component straight into the document, over all pages. */
@Injectable({ providedIn: 'root' })
export class ComponentInjectorService {
  readonly communicator = new Subject<{ action: 'INPUT' | 'OUTPUT'; data: unknown }>();
  /** The component created last. */
  componentRef?: ComponentRef<unknown>;

  private readonly app = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly document = inject(DOCUMENT);

  createComponent(component: Type<unknown>, data?: unknown): void {
    this.componentRef = createComponent(component, { environmentInjector: this.environmentInjector });
    this.app.attachView(this.componentRef.hostView);
    this.document.body.append(this.componentRef.location.nativeElement);
    setTimeout(() => this.communicator.next({ action: 'INPUT', data }), 300);
  }

  destroy(action = ''): void {
    if (!this.componentRef) return;
    this.app.detachView(this.componentRef.hostView);
    this.componentRef.destroy();
    if (action) this.communicator.next({ action: 'OUTPUT', data: action });
  }
}
