import { Injectable, inject } from '@angular/core';
import { log } from '../../../base/log';
import { LoadingService } from '../../../navigation/loading.service';
import type { ITask } from '../../interfaces/task';

/** Work that pushes and links hand to pages that may not be open yet. It outlives a log-out, not the app. */
@Injectable({ providedIn: 'root' })
export class Tasks {
  private readonly srvLoader = inject(LoadingService);
  private readonly queue: ITask[] = [];

  addTaskInQueue(task: ITask, callback?: () => void): void {
    this.queue.push(task);
    callback?.();
    this.srvLoader.hideLoading();
    log.i('Tasks in the queue', this.queue.length);
  }

  /** The tasks stay queued until their page removes them. */
  getTasksFor(identifier: string): ITask[] {
    return this.queue.filter((task) => task.identifier === identifier.toUpperCase());
  }

  /** Removes these very objects, not equal ones. */
  removeTasksFromQueue(tasks: ITask[]): void {
    for (const task of tasks) {
      const index = this.queue.indexOf(task);
      if (index >= 0) this.queue.splice(index, 1);
    }
  }
}
