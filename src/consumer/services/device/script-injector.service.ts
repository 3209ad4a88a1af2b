import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Constants } from '../backend/constants';

export interface IScriptLoadResult {
  script: string;
  loaded: boolean;
  status: 'Already Loaded' | 'loaded' | 'not_loaded';
}

interface RegisteredScript {
  src: string;
  type: string;
  loaded: boolean;
  /** A load that is under way. */
  loading?: Promise<IScriptLoadResult>;
}

/** Adds scripts and style sheets of others to the page when they are first needed. */
@Injectable({ providedIn: 'root' })
export class ScriptInjectorService {
  private readonly document = inject(DOCUMENT);
  private readonly scripts = new Map<string, RegisteredScript>();

  /** Makes the app's scripts known by their names. */
  init(): void {
    Constants.ScriptStore.forEach(({ name, src, type }) => this.scripts.set(name, { src, type, loaded: false }));
  }

  /** Resolves also when a script could not be fetched; rejects for a name that is not known. */
  load(...names: string[]): Promise<IScriptLoadResult[]> {
    return Promise.all(names.map((name) => this.loadScript(name)));
  }

  async loadScript(name: string): Promise<IScriptLoadResult> {
    const script = this.scripts.get(name);
    if (!script) throw new Error(`There is no script named "${name}"`);
    if (script.loaded) return { script: name, loaded: true, status: 'Already Loaded' };

    script.loading ??= this.fetch(script).then((loaded) => {
      Object.assign(script, { loaded, loading: undefined });
      return { script: name, loaded, status: loaded ? 'loaded' : 'not_loaded' };
    });
    return script.loading;
  }

  private fetch({ src, type }: RegisteredScript): Promise<boolean> {
    const element =
      type === 'script'
        ? Object.assign(this.document.createElement('script'), { src })
        : Object.assign(this.document.createElement('link'), { rel: 'stylesheet', href: src });
    return new Promise((resolve) => {
      element.onload = () => resolve(true);
      element.onerror = () => resolve(false);
      this.document.head.append(element);
    });
  }
}
