export interface ICategory {
  id: number;
  title: string;
  /** Names of its groups, separated by commas. */
  group: string;
  parentId: number | null;
  iconUrl: string;
  /** Only in the kitchens of a host. */
  description?: string;
  /** Only in lists of what the customer follows. */
  isSubscribed?: boolean;
}
