import { TestBed } from '@angular/core/testing';
import { ScriptInjectorService } from './script-injector.service';

describe('ScriptInjectorService', () => {
  const elements = () => [...document.head.querySelectorAll<HTMLScriptElement>('script[src*="/maps/api/js"]')];
  let service: ScriptInjectorService;

  beforeEach(() => {
    elements().forEach((element) => element.remove());
    service = TestBed.inject(ScriptInjectorService);
    service.init();
  });

  it('adds one element for requests that meet, and none once the script is there', async () => {
    const both = Promise.all([service.load('google'), service.load('google')]);
    expect(elements()).toHaveLength(1);
    elements()[0].dispatchEvent(new Event('load'));

    const loaded = [{ script: 'google', loaded: true, status: 'loaded' }];
    expect(await both).toEqual([loaded, loaded]);
    expect((await service.load('google'))[0].status).toBe('Already Loaded');
    expect(elements()).toHaveLength(1);
  });

  it('tries again after a failure', async () => {
    const first = service.load('google');
    elements()[0].dispatchEvent(new Event('error'));
    expect(await first).toEqual([{ script: 'google', loaded: false, status: 'not_loaded' }]);

    const second = service.load('google');
    elements()[1].dispatchEvent(new Event('load'));
    expect((await second)[0].loaded).toBe(true);
  });

  it('rejects an unknown name', async () => {
    await expect(service.load('google', 'other')).rejects.toThrow('other');
  });
});
