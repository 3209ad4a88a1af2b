import { bootstrapApplication } from '@angular/platform-browser';
import { appConfig } from './app/app.config';
import { MyApp } from './app/my-app.component';
import { dragStrips } from './navigation/drag-strips';
import { freePages } from './navigation/free-pages';

dragStrips();
freePages();
bootstrapApplication(MyApp, appConfig).catch((error) => console.error(error));
