import { Injectable } from '@angular/core';

export interface IScriptLoadResult {
  script: string;
  loaded: boolean;
  status: 'Already Loaded' | 'loaded' | 'not_loaded';
}

@Injectable({ providedIn: 'root' })
export class ScriptInjectorService {
  /** Resolves also when a script could not be fetched; rejects for a name that is not in the table. */
  load!: (...names: string[]) => Promise<IScriptLoadResult[]>;
}
