import type { PageName, PageParams } from '../navigation/pages';

/** The page that `?open=OfferDetailPage&params={"…"}` in the address asks for, in sandbox builds. */
export function pageInAddress(): { name: PageName; params: PageParams } | undefined {
  const query = new URLSearchParams(location.search);
  const name = query.get('open');
  return name ? { name: name as PageName, params: JSON.parse(query.get('params') ?? '{}') } : undefined;
}
