/*
 * Turns the name of a page into its class, fetching the code when needed, and derives from the
 * same tables the types of names and parameters. loadPage looks among the built-in pages first,
 * then in the table of loaders, and gives the class with its parameters to an opener such as
 * Popovers. When code fails to arrive a second time while online, it leaves the page's name in the
 * history state and reloads the app; the next start reads the name into sought, where TabFrame
 * takes it to open that tab again. fetchPages gets code ahead of time.
 */
import type { Type } from '@angular/core';
import { InitializingPage } from '../consumer/pages/initializing/initializing.page';
import { NoNetworkPage } from '../consumer/pages/no-network/no-network.page';
import type { PageAnswers } from './page-answers';
import { whenIdle } from './when-idle';

/**
 * A function rather than a promise, so that listing a page fetches nothing. Type<unknown> forgets
 * which page it is; ParamsOf reads that from the tables' own types instead.
 */
type Loader = () => Promise<Type<unknown>>;

/** Parts of the app's first file: they open also when nothing can be fetched. */
const BUILT_IN = {
  // Async to have the shape of the loaders below: ParamsOf infers the page from the promise.
  InitializingPage: async () => InitializingPage,
  NoNetworkPage: async () => NoNetworkPage,
};

/** Every other page that can be opened by name. Each is a chunk of its own, fetched when it is first needed. */
const PAGES = {
  // The path is written out in import() so that the bundler can see it and cut a chunk for it.
  // Nothing is fetched until the function runs, and running it again yields the module that is
  // already loaded. The then picks the class out of the module, because a Loader resolves to the
  // class itself.
  AccountBlockedPage: () => import('../pages/account-blocked/account-blocked.page').then((m) => m.AccountBlockedPage),
  // This key is in PageAnswers too, so a popover of this page is typed to return its status and
  // card. AccountBlockedPage is not, and its answer is typed undefined.
  AddCardPage: () => import('../consumer/modals/add-card/add-card.page').then((m) => m.AddCardPage),
  AddOffer: () => import('../biz/pages/add-offer/add-offer.page').then((m) => m.AddOffer),
  AddPayoutEmailPage: () =>
    import('../biz/pages/payout-emails/add-payout-email.page').then((m) => m.AddPayoutEmailPage),
  AddressesListPage: () => import('../pages/addresses-list/addresses-list.page').then((m) => m.AddressesListPage),
  AddressPopoverPage: () =>
    import('../consumer/pages/address-popover/address-popover.page').then((m) => m.AddressPopoverPage),
  AddShippingAddressPage: () =>
    import('../consumer/modals/add-shipping-address/add-shipping-address.page').then((m) => m.AddShippingAddressPage),
  AlertDetailPage: () => import('../pages/alerts/alert-detail.page').then((m) => m.AlertDetailPage),
  AlertsPage: () => import('../pages/alerts/alerts.page').then((m) => m.AlertsPage),
  AskLocationPermissionPage: () =>
    import('../pages/ask-permission/ask-location-permission.page').then((m) => m.AskLocationPermissionPage),
  AskNotificationPermissionPage: () =>
    import('../pages/ask-permission/ask-notification-permission.page').then((m) => m.AskNotificationPermissionPage),
  BillingDetailPage: () =>
    import('../consumer/pages/billing-detail/billing-detail.page').then((m) => m.BillingDetailPage),
  BillingHistoryPage: () =>
    import('../consumer/pages/billing-history/billing-history.page').then((m) => m.BillingHistoryPage),
  BlockedOffersPage: () => import('../consumer/pages/blocked/blocked-offers.page').then((m) => m.BlockedOffersPage),
  BlockPlacesPage: () => import('../consumer/pages/blocked/block-places.page').then((m) => m.BlockPlacesPage),
  BusinessLoginPage: () => import('../pages/business-login/business-login.page').then((m) => m.BusinessLoginPage),
  CategoriesSelectionPage: () =>
    import('../consumer/pages/categories-selection/categories-selection.page').then((m) => m.CategoriesSelectionPage),
  ChangeCustomerPasswordPage: () =>
    import('../pages/change-customer-password/change-customer-password.page').then((m) => m.ChangeCustomerPasswordPage),
  ChangeShippingStatusPage: () =>
    import('../biz/pages/change-shipping-status/change-shipping-status.page').then((m) => m.ChangeShippingStatusPage),
  ChatlistPage: () => import('../pages/chatlist/chatlist.page').then((m) => m.ChatlistPage),
  ContactSupportPage: () =>
    import('../consumer/pages/contact-support/contact-support.page').then((m) => m.ContactSupportPage),
  CountryCodesModal: () => import('../pages/country-codes/country-codes.modal').then((m) => m.CountryCodesModal),
  CountrySelectionPage: () =>
    import('../pages/country-selection/country-selection.page').then((m) => m.CountrySelectionPage),
  CreateDishPage: () => import('../pages/create-dish/create-dish.page').then((m) => m.CreateDishPage),
  CreateMenuTutorialPage: () =>
    import('../pages/create-menu-tutorial/create-menu-tutorial.page').then((m) => m.CreateMenuTutorialPage),
  CreditCardsPage: () => import('../consumer/pages/credit-cards/credit-cards.page').then((m) => m.CreditCardsPage),
  CropImagesPage: () => import('../biz/modals/crop-images/crop-images.page').then((m) => m.CropImagesPage),
  CustomerOrderHistoryPage: () =>
    import('../pages/customer-order-history/customer-order-history.page').then((m) => m.CustomerOrderHistoryPage),
  CustomMenuPage: () => import('../pages/custom-menu/custom-menu.page').then((m) => m.CustomMenuPage),
  DeliverableOrderDetailPage: () =>
    import('../biz/pages/deliverable-order-detail/deliverable-order-detail.page').then(
      (m) => m.DeliverableOrderDetailPage,
    ),
  DeliverableOrdersPage: () =>
    import('../biz/pages/deliverable-orders/deliverable-orders.page').then((m) => m.DeliverableOrdersPage),
  DeliveryTimeSelectorPage: () =>
    import('../biz/pages/delivery-time-selector/delivery-time-selector.page').then((m) => m.DeliveryTimeSelectorPage),
  EatCookDecisionPage: () =>
    import('../pages/eat-cook-decision/eat-cook-decision.page').then((m) => m.EatCookDecisionPage),
  EntryPointPage: () => import('../pages/entry-point/entry-point.page').then((m) => m.EntryPointPage),
  FirstSelectCategoryPage: () =>
    import('../pages/first-select-category/first-select-category.page').then((m) => m.FirstSelectCategoryPage),
  ForgotPasswordPage: () => import('../pages/forgot-password/forgot-password.page').then((m) => m.ForgotPasswordPage),
  GalleryViewPage: () => import('../pages/gallery-view/gallery-view.page').then((m) => m.GalleryViewPage),
  GoogleMapsPage: () => import('../pages/google-maps/google-maps.page').then((m) => m.GoogleMapsPage),
  GuestListPage: () => import('../biz/pages/guest-list/guest-list.page').then((m) => m.GuestListPage),
  HowItWorksDetailPage: () =>
    import('../pages/how-it-works/how-it-works-detail.page').then((m) => m.HowItWorksDetailPage),
  HowItWorksPage: () => import('../pages/how-it-works/how-it-works.page').then((m) => m.HowItWorksPage),
  KitchenAboutReviewPage: () =>
    import('../pages/kitchen-rules-review/kitchen-about-review.page').then((m) => m.KitchenAboutReviewPage),
  KitchenBillingPage: () =>
    import('../biz/pages/kitchen-billing/kitchen-billing.page').then((m) => m.KitchenBillingPage),
  KitchenCustomNamePage: () =>
    import('../biz/pages/kitchen-custom-name/kitchen-custom-name.page').then((m) => m.KitchenCustomNamePage),
  KitchenHoursPage: () => import('../biz/pages/kitchen-hours/kitchen-hours.page').then((m) => m.KitchenHoursPage),
  KitchenMenuPage: () => import('../pages/kitchen-menu/kitchen-menu.page').then((m) => m.KitchenMenuPage),
  KitchenProfilePage: () =>
    import('../biz/pages/kitchen-profile/kitchen-profile.page').then((m) => m.KitchenProfilePage),
  KitchenRulesReviewPage: () =>
    import('../pages/kitchen-rules-review/kitchen-rules-review.page').then((m) => m.KitchenRulesReviewPage),
  KitchenSettingsPage: () =>
    import('../biz/pages/kitchen-settings/kitchen-settings.page').then((m) => m.KitchenSettingsPage),
  KitchenTabsPage: () => import('../biz/pages/kitchen-tabs/kitchen-tabs.page').then((m) => m.KitchenTabsPage),
  LangModalPage: () => import('../consumer/modals/lang-modal/lang-modal.page').then((m) => m.LangModalPage),
  MapPage: () => import('../consumer/pages/map/map.page').then((m) => m.MapPage),
  // Capitals count: this name has a small s where MenuSlotsPage has a large one. A link that says
  // MenuSlotPopoverPage ends in the error that there is no such page.
  MenuslotPopoverPage: () =>
    import('../biz/modals/menuslot-popover/menuslot-popover.page').then((m) => m.MenuslotPopoverPage),
  MenuSlotsPage: () => import('../biz/pages/menu-slots/menu-slots.page').then((m) => m.MenuSlotsPage),
  ModifyCustomerPage: () => import('../pages/modify-customer/modify-customer.page').then((m) => m.ModifyCustomerPage),
  ModifyKitchenProfilePage: () =>
    import('../pages/modify-kitchen-profile/modify-kitchen-profile.page').then((m) => m.ModifyKitchenProfilePage),
  MoreExtPage: () => import('../consumer/pages/more-ext/more-ext.page').then((m) => m.MoreExtPage),
  MorePage: () => import('../consumer/pages/more/more.page').then((m) => m.MorePage),
  MyOffersPage: () => import('../consumer/pages/my-offers/my-offers.page').then((m) => m.MyOffersPage),
  NewUpdatePage: () => import('../pages/new-update/new-update.page').then((m) => m.NewUpdatePage),
  OfferDetailPage: () => import('../consumer/pages/offer-detail/offer-detail.page').then((m) => m.OfferDetailPage),
  // Another page than OfferDetailPage above: this one is from biz, that one from consumer. Both
  // are valid names, so the compiler lets a mix-up pass unless the parameters differ.
  OffersDetail: () => import('../biz/pages/offers-detail/offers-detail.page').then((m) => m.OffersDetail),
  OffersFilterPage: () => import('../pages/offers-filter/offers-filter.page').then((m) => m.OffersFilterPage),
  OffersList: () => import('../biz/pages/offers-list/offers-list.page').then((m) => m.OffersList),
  OffersPage: () => import('../consumer/pages/offers/offers.page').then((m) => m.OffersPage),
  OpenChatPage: () => import('../pages/open-chat/open-chat.page').then((m) => m.OpenChatPage),
  OrderDetailPage: () => import('../consumer/pages/order-detail/order-detail.page').then((m) => m.OrderDetailPage),
  OrderStatusPage: () => import('../consumer/pages/order-status/order-status.page').then((m) => m.OrderStatusPage),
  // The spelling is shared by key, path and class. The key is also what links and notifications
  // may carry, so a new spelling would break those without a word from the compiler.
  PagesIdVerficationPage: () =>
    import('../pages/pages-id-verfication/pages-id-verfication.page').then((m) => m.PagesIdVerficationPage),
  PayoutEmailsLsPage: () =>
    import('../biz/pages/payout-emails/payout-emails-ls.page').then((m) => m.PayoutEmailsLsPage),
  PayoutRequestPage: () => import('../biz/pages/payout-request/payout-request.page').then((m) => m.PayoutRequestPage),
  PhoneAuthenticationPage: () =>
    import('../pages/phone-authentication/phone-authentication.page').then((m) => m.PhoneAuthenticationPage),
  PlaceDetailsPage: () => import('../consumer/pages/place-details/place-details.page').then((m) => m.PlaceDetailsPage),
  PlaceListPage: () => import('../consumer/pages/place-list/place-list.page').then((m) => m.PlaceListPage),
  PlacesFilterPage: () => import('../consumer/modals/places-filter/places-filter.page').then((m) => m.PlacesFilterPage),
  PopoverPage: () => import('../pages/popover/popover.page').then((m) => m.PopoverPage),
  RateAGuestPage: () => import('../biz/pages/rate-a-guest/rate-a-guest.page').then((m) => m.RateAGuestPage),
  RateAKitchenPage: () =>
    import('../consumer/pages/rate-a-kitchen/rate-a-kitchen.page').then((m) => m.RateAKitchenPage),
  RatingReviewsModal: () =>
    import('../consumer/modals/rating-reviews/rating-reviews.modal').then((m) => m.RatingReviewsModal),
  ReserveMenuPage: () => import('../consumer/pages/reserve-menu/reserve-menu.page').then((m) => m.ReserveMenuPage),
  ReviewIdPicturesPage: () =>
    import('../pages/review-id-pictures/review-id-pictures.page').then((m) => m.ReviewIdPicturesPage),
  ScanPage: () => import('../biz/pages/scan/scan.page').then((m) => m.ScanPage),
  ScheduleMenuPage: () => import('../biz/pages/schedule-menu/schedule-menu.page').then((m) => m.ScheduleMenuPage),
  SelectCurrencyPage: () => import('../pages/select-currency/select-currency.page').then((m) => m.SelectCurrencyPage),
  SelectCustAddressPage: () =>
    import('../pages/select-cust-address/select-cust-address.page').then((m) => m.SelectCustAddressPage),
  SelectLocationPage: () => import('../pages/select-location/select-location.page').then((m) => m.SelectLocationPage),
  SelectMenuGuestGenderPage: () =>
    import('../pages/select-menu-guest-gender/select-menu-guest-gender.page').then((m) => m.SelectMenuGuestGenderPage),
  SelectMenuItemsPage: () =>
    import('../pages/select-menu-items/select-menu-items.page').then((m) => m.SelectMenuItemsPage),
  SelectMenuStylePage: () =>
    import('../pages/select-menu-style/select-menu-style.page').then((m) => m.SelectMenuStylePage),
  SetGeofencePage: () => import('../biz/pages/set-geofence/set-geofence.page').then((m) => m.SetGeofencePage),
  ShareDealPage: () => import('../biz/modals/share-deal/share-deal.page').then((m) => m.ShareDealPage),
  ShippingAddressesPage: () =>
    import('../consumer/pages/shipping-addresses/shipping-addresses.page').then((m) => m.ShippingAddressesPage),
  ShippingFiltersPage: () =>
    import('../biz/pages/shipping-filters/shipping-filters.page').then((m) => m.ShippingFiltersPage),
  ShoppingCartPage: () => import('../consumer/pages/shopping-cart/shopping-cart.page').then((m) => m.ShoppingCartPage),
  SignupPage: () => import('../consumer/pages/signup/signup.page').then((m) => m.SignupPage),
  SubscribedPlacesPage: () =>
    import('../consumer/pages/subscribed-places/subscribed-places.page').then((m) => m.SubscribedPlacesPage),
  SubsKitchensPage: () => import('../consumer/pages/subs-kitchens/subs-kitchens.page').then((m) => m.SubsKitchensPage),
  SurveyModalPage: () => import('../pages/survey-modal/survey-modal.page').then((m) => m.SurveyModalPage),
  TabsPage: () => import('../consumer/pages/tabs/tabs.page').then((m) => m.TabsPage),
  TakeSelfiePage: () => import('../pages/take-selfie/take-selfie.page').then((m) => m.TakeSelfiePage),
  TutorialPage: () => import('../pages/tutorial/tutorial.page').then((m) => m.TutorialPage),
  UserCatergorySelectionPage: () =>
    import('../pages/user-catergory-selection/user-catergory-selection.page').then((m) => m.UserCatergorySelectionPage),
  WishListPage: () => import('../consumer/pages/wish-list/wish-list.page').then((m) => m.WishListPage),
};

/** Pages for trying things out, absent from production builds. */
const SANDBOX_PAGES = {
  LookPage: SANDBOX ? () => import('../workbench/look/look.page').then((m) => m.LookPage) : undefined,
  TryDevicePage: SANDBOX ? () => import('../workbench/try-device.page').then((m) => m.TryDevicePage) : undefined,
  TryDialogsPage: SANDBOX ? () => import('../workbench/try-dialogs.page').then((m) => m.TryDialogsPage) : undefined,
  TryPage: SANDBOX ? () => import('../workbench/try.page').then((m) => m.TryPage) : undefined,
  TryRestartsPage: SANDBOX ? () => import('../workbench/try-restarts.page').then((m) => m.TryRestartsPage) : undefined,
  TryTabsPage: SANDBOX ? () => import('../workbench/try-tabs.page').then((m) => m.TryTabsPage) : undefined,
};

/**
 * Keyed by string, because names from outside are looked up here. Sandbox pages that are switched
 * off stay in as keys with the value undefined. The built-in pages are left out, since loadPage
 * asks for those first.
 */
const table: Partial<Record<string, Loader>> = { ...PAGES, ...SANDBOX_PAGES };

/**
 * For types only. It includes the built-in pages, which the table above lacks, and keeps the
 * undefined of the sandbox pages, which is why ParamsOf has to strip it with NonNullable.
 */
type Table = typeof BUILT_IN & typeof PAGES & typeof SANDBOX_PAGES;

/**
 * A compile-time list: a string cast to it is not checked, as the test with constructor shows.
 * Sandbox names belong to it in production builds as well, and loadPage refuses them there.
 */
export type PageName = keyof Table;

/** Values for the page's fields of the same names: set after its constructor, before ngOnInit, by reference. */
export type PageParams = Record<string, unknown>;

/** The parameters of this page: its public fields. */
export type ParamsOf<Name extends PageName> =
  NonNullable<Table[Name]> extends () => Promise<Type<infer Page>>
    ? Partial<Omit<Page, `ng${string}` | `ionView${string}`>>
    : PageParams;

/** A page that is named now and opened later, with its parameters. */
export type PageToOpen = { [Name in PageName]: { page: Name; params?: ParamsOf<Name> } }[PageName];

/** What this page hands back when it closes. */
export type PageAnswer<Name extends PageName> = Name extends keyof PageAnswers ? PageAnswers[Name] : undefined;

/** What an ion-nav or an overlay needs to open a page. */
interface OpenablePage {
  component: Type<unknown>;
  params: PageParams;
}

/** A page that was to be opened did not arrive. */
export class MissingPage extends Error {}

/** The pages whose code did not arrive when they were to be opened. */
const missing = new Set<string>();

/** What this start was made for, if code was missing. */
let sought = (history.state as { sought?: string } | null)?.sought;

/** The page that made the app start anew because its code was missing. Told once. */
export function takeSoughtPage(): string | undefined {
  const name = sought;
  // The new state is a mere string. Reading sought from it at the next start gives undefined, just
  // as from the null of a fresh visit.
  if (name) history.replaceState('open', ''); // or a new start by the user would seek it, too
  sought = undefined;
  // The name is used up whether or not it fits: TabFrame.goOn does nothing when no tab has this
  // page. A second call gets undefined, which matches no tab.
  return name;
}

/**
 * Ends in one of three ways: the class with its parameters, a plain Error for a name that leads
 * nowhere, or a MissingPage when the code did not arrive. Creating the page is left to its opener.
 */
export async function loadPage(name: PageName, params: PageParams = {}): Promise<OpenablePage> {
  // Comes before the table, which does not have these names. Nothing is fetched on this path, not
  // even the icons, so neither a lost connection nor the reload below can touch it.
  if (Object.hasOwn(BUILT_IN, name)) return { component: await BUILT_IN[name as keyof typeof BUILT_IN](), params };
  // The compiler checks names written in code; others come from links and notifications.
  const load = Object.hasOwn(table, name) && table[name];
  // Two cases end here: a name that is no key of the table's own, where load is false, and a
  // sandbox page that is switched off, where load is undefined. So constructor is refused although
  // the table inherits it.
  if (!load) throw new Error(`There is no page named "${name}"`);
  // The icons come second in the pair and are dropped; only their arrival matters. The catch
  // covers both, so icons that fail count as a missing page.
  const [component] = await fetchPage(load).catch((error) => {
    // A browser never asks again for code that it failed to fetch, so a second attempt takes the whole app anew.
    if (missing.has(name) && navigator.onLine) {
      // Must come before the reload, which keeps the state of the history entry but clears all
      // variables. Example: OffersPage fails once and is noted in missing; it fails again while
      // online, so { sought: 'OffersPage' } is stored, and after the reload takeSoughtPage returns
      // OffersPage. Offline, the second failure is just thrown like the first.
      history.replaceState({ sought: name }, '');
      // Does not stop the running code: the lines below can still run and reject while the app is
      // being unloaded.
      location.reload();
    }
    // Noted only after the test above, or the first failure would already reload. Only loadPage
    // adds to this set, so a failed fetch in advance does not count as the first attempt.
    missing.add(name);
    // A class of its own, so that callers can tell this from a wrong name with instanceof.
    throw new MissingPage(name, { cause: error });
  });
  return { component, params };
}

/** Fetches pages that are likely to be opened next, so that they open at once. */
export function fetchWhenIdle(...names: PageName[]): void {
  // A failure does not matter here: opening the page reports it.
  whenIdle(() => names.forEach((name) => fetchPages(name).catch(() => undefined)));
}

/** Rejects if the code of one of them does not arrive. */
export async function fetchPages(...names: PageName[]): Promise<void> {
  // Built-in pages are not in the table and switched-off sandbox pages are undefined there; both
  // are skipped. So fetchPages('NoNetworkPage', 'MapPage') fetches just MapPage and the icons.
  const loaders = names.map((name) => table[name]).filter((load) => load !== undefined);
  // The fetches run side by side. The first failure rejects at once while the others carry on, and
  // an empty list resolves.
  await Promise.all(loaders.map(fetchPage));
}

function fetchPage(load: Loader) {
  // Resolves to a pair, the class first: loadPage takes it by position. The icons are asked for
  // with each fetched page, but once they are loaded, import() gives back the same module.
  return Promise.all([load(), import('../theme/icons')]);
}
