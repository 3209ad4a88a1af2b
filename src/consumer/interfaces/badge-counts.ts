export interface IBadgeCounts {
  /** Unread alerts of the customer. */
  alert: number;
  /** Orders that wait for the host's answer, over all the host's kitchens; so are the next two. */
  pendingOrders: number;
  deliveryOrderes: number;
  pickupOrders: number;
  unreadMessages: number;
}
