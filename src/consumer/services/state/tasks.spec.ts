import { TestBed } from '@angular/core/testing';
import { LoadingService } from '../../../navigation/loading.service';
import type { ITask } from '../../interfaces/task';
import { Tasks } from './tasks';

describe('Tasks', () => {
  const steps: string[] = [];
  let tasks: Tasks;

  beforeEach(() => {
    steps.length = 0;
    const loader = { hideLoading: () => steps.push('loader hidden') };
    TestBed.configureTestingModule({ providers: [{ provide: LoadingService, useValue: loader }] });
    tasks = TestBed.inject(Tasks);
  });

  it('keeps the tasks of a page in order until the page removes those it read', () => {
    const first: ITask = { identifier: 'TABSPAGE', action: 'ORDER_REVIEW', data: { orderId: 7 } };
    const entry: ITask = { identifier: 'ENTRY_POINT', action: 'GO_TO_HOST_MODE' };
    const second: ITask = { identifier: 'TABSPAGE', action: 'SHOW_CUSTOMER_ORDERS' };
    const late: ITask = { ...second };
    [first, entry, second].forEach((task) => tasks.addTaskInQueue(task));

    const read = tasks.getTasksFor('tabspage');
    expect(read).toEqual([first, second]);
    tasks.addTaskInQueue(late);
    tasks.removeTasksFromQueue(read);

    expect(tasks.getTasksFor('TABSPAGE')).toEqual([late]);
    expect(tasks.getTasksFor('TABSPAGE')[0]).toBe(late);
    expect(tasks.getTasksFor('ENTRY_POINT')).toEqual([entry]);
  });

  it('removes the very task, not an equal one', () => {
    const task: ITask = { identifier: 'TABSPAGE', action: 'SHOW_CUSTOMER_ORDERS' };
    tasks.addTaskInQueue(task);
    tasks.removeTasksFromQueue([{ ...task }]);
    expect(tasks.getTasksFor('TABSPAGE')).toEqual([task]);
  });

  it('hides the loader after the caller has been told', () => {
    tasks.addTaskInQueue({ identifier: 'TABSPAGE', action: 'SHOW_CUSTOMER_ORDERS' }, () => steps.push('told'));
    expect(steps).toEqual(['told', 'loader hidden']);
  });
});
