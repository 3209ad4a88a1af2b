import { bootstrapApplication } from '@angular/platform-browser';
import { appConfig } from './app/app.config';
import { MyApp } from './app/my-app.component';
import { dragStrips } from './navigation/drag-strips';
import { freePages } from './navigation/free-pages';
// Nearly every start leads to these two. Alone they would come in some thirty small files, each a request.
import './consumer/pages/offers/offers.page';
import './consumer/pages/tabs/tabs.page';

dragStrips();
freePages();
bootstrapApplication(MyApp, appConfig).catch((error) => console.error(error));
