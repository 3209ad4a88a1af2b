import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class MessagesService {
  /** Writes the document through which the customer learns that an order changed. */
  addUserToFirestore!: () => void;
}
