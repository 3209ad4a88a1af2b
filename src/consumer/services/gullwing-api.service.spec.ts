import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { startSandbox } from '../../testing/sandbox';
import { GullwingApiService } from './gullwing-api.service';

describe('GullwingApiService', () => {
  let sandbox: Awaited<ReturnType<typeof startSandbox>>;
  let srvGW: GullwingApiService;

  beforeAll(async () => {
    sandbox = await startSandbox();
  });
  afterAll(() => sandbox.stop());
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [sandbox.provideHttp()] });
    srvGW = TestBed.inject(GullwingApiService);
  });

  it('logs a customer in by e-mail and asks for their details', async () => {
    const { access_token } = await srvGW.auth(true, 'customer@example.com', null, 'home-cooked');
    srvGW.setHeaders(access_token);
    const reply = await firstValueFrom(srvGW.getMyDetails());
    expect(reply).toMatchObject({ status: 'ok', data: { id: 1001 } });
  });
});
