/*
 * Offers the app's requests to the backend as methods, from account and menus to orders, payments
 * and chat. Most of them pick a path with a query or body and go through four small private
 * helpers, which add the base URL and call the inherited request. Log-in and registration use a
 * separate HTTP service instead. The shared state is the current log-in: it has to be set before a
 * request is made, because a request keeps the headers it was created with.
 */
import { HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Subject, tap } from 'rxjs';
import type { Point } from '../../../base/distance';
import type { IAlert } from '../../interfaces/alert';
import type { IPaged } from '../../interfaces/api-response';
import type { IAppData } from '../../interfaces/app-data';
import type { ICategory } from '../../interfaces/category';
import type { IConfirmedCustomer, ICustomer, ICustomerSignup } from '../../interfaces/customer';
import type { ICustomerUpdate } from '../../interfaces/customer-update';
import type { IDeviceRecord } from '../../interfaces/device-record';
import type { IFeedOptions } from '../../interfaces/feed-options';
import type { IOffer } from '../../interfaces/offer';
import type { ICustOrderItem, IOrder } from '../../interfaces/order';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { IPlace } from '../../interfaces/place';
import type { IReview } from '../../interfaces/review';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import type { ITokenReply } from '../../interfaces/token-reply';
import type { ITransaction } from '../../interfaces/transaction';
import type { IUploadPolicy } from '../../interfaces/upload-policy';
import { BackendClient, type Query, type Reply, headersOf, path } from './backend-client';
import { Constants } from './constants';
import { comingSoonQuery, followedKitchensQuery, kitchenFeedQuery, menuFeedQuery } from './feed-queries';
import { HttpService } from './http.service';
import { type IBooking, type ICheckout, type IGrabbedOffer, bookingBody, checkoutBody, grabBody } from './order-bodies';
import { requestToken } from './request-token';

/**
 * The place needs both fields, as the id and the location key each fill a segment of the path.
 * Paging may be left out; kitchenMenusQuery then fills it in.
 */
interface IKitchenMenusOptions {
  place: Pick<IPlace, 'id' | 'locationKey'>;
  pageNumber?: number;
  pageSize?: number;
}

/** The customer's side of the backend, one operation an endpoint. Nothing is sent until a caller subscribes. */
@Injectable({ providedIn: 'root' })
export class GullwingApiService extends BackendClient {
  /** What the server has taken into the record of a customer. */
  readonly userUpdated = new Subject<{ id: number; data: ICustomerUpdate }>();

  private readonly baseUrl = Constants.BASE_URL;
  /**
   * Carries log-ins and registration; the other calls go through the inherited request.
   */
  private readonly srvHttp = inject(HttpService);

  /** Makes the requests from now on those of this log-in. */
  setHeaders(token: string): void {
    // Requests made earlier keep their old headers even if they are subscribed to later, so make
    // them anew after a log-in.
    this.authorize(token);
  }

  /**
   * Logs in with the e-mail, or a guest with the serial number of the device. Rejects whenever there is no token;
   * the server's reason for the user is then the `error_description` of the failure's `error`.
   */
  auth(
    withEmail: boolean,
    email: string | null,
    username: string | null,
    password: string | null,
  ): Promise<ITokenReply> {
    // Only the identifier that belongs to the chosen kind of log-in is read, so the other may be
    // null.
    return withEmail
      ? requestToken(this.srvHttp, 'customer_email', email, password)
      : requestToken(this.srvHttp, 'customer', username, password);
  }

  /** Tells whether a new password holds though the answer to the change was lost. Without an answer: no. */
  accepts(email: string | null, password: string): Promise<boolean> {
    // Makes a real log-in attempt and drops the token, leaving the current headers as they are. A
    // refusal, a timeout and a lost connection all come out as false, so the promise does not
    // reject.
    return this.auth(true, email, null, password).then(
      () => true,
      () => false,
    );
  }

  // Account

  /** Of whom the token belongs to, if there is one, else of whom the app is logged in as. */
  getMyDetails(token?: string): Reply<ICustomer> {
    // A token passed in is used for this request in place of the shared headers, which lets a
    // caller look up a customer before switching the app to that log-in.
    const headers = token ? headersOf(token) : this.headers;
    return this.request('GET', `${this.baseUrl}/api/public/customers`, { headers });
  }

  /** Fails after 20 seconds. */
  sendUserInfo(info: ICustomerSignup): Reply<{ code: string; result: ICustomer }> {
    // This bypasses the private post helper, so the headers have to be passed along by hand.
    return this.srvHttp.post(`${this.baseUrl}/api/public/customers`, info, { headers: this.headers });
  }

  /** Uncalled: */
  sendTempCustomerInfo(info: object): Reply {
    return this.post('/api/public/customer/temp', info);
  }

  /** Uncalled: */
  sendVerifiedPhoneNumber(info: object): Reply {
    return this.post('/api/public/customer/temp/verify-phone', info);
  }

  /** Uncalled: */
  requestResendCode(phone: string): Reply {
    return this.post('/api/public/customer/temp/resend-code', { phone });
  }

  /**
   * Without a body, nothing but the log-in headers tells the server which customer is meant.
   */
  resendEmail(): Reply {
    return this.post('/api/public/customers/resend-email');
  }

  updateUser(id: number, data: ICustomerUpdate): Reply {
    const request = this.put(path`/api/public/customers/${id}`, data);
    // The change is announced only after the server has answered ok; a reply with another status
    // reaches the caller but not the listeners. Each subscription sends the update again and
    // announces it again, so subscribe once.
    return request.pipe(tap(({ status }) => status === 'ok' && this.userUpdated.next({ id, data })));
  }

  updateEmail(data: { email: string }): Reply {
    return this.post('/api/public/customers/update-email', data);
  }

  /**
   * If the answer to this gets lost, accepts can find out whether the new password took hold.
   */
  changePassword(password: string): Reply {
    return this.post('/api/public/customers/update-password', { password });
  }

  /**
   * Begins the reset of a password. verifyCode then sends the e-mail with the code, and
   * updateForgottenPassword sends both again along with the new password, so the caller has to
   * keep them between the steps.
   */
  forgotPassword(email: string): Reply {
    return this.post('/api/public/customer-forgot-password', { email });
  }

  verifyCode(email: string, code: string): Reply {
    return this.post('/api/public/customer-forgot-password/verify', { email, code });
  }

  updateForgottenPassword(email: string, code: string, password: string): Reply {
    return this.post('/api/public/customer-forgot-password/update-password', { email, code, password });
  }

  /**
   * The path tag escapes the serial number, so a slash or question mark in it stays within its
   * segment.
   */
  updateUserDevice(serialNumber: string, deviceInfo: IDeviceRecord): Reply {
    return this.put(path`/api/public/customer/devices/${serialNumber}`, deviceInfo);
  }

  getAppSettings(): Reply<IAppData> {
    return this.get('/api/public/customers/app-data');
  }

  /** Where the device is by its IP address. */
  getGeolocation(): Reply<{ latitude: number; longitude: number; country_code: string; country_name: string }> {
    // Empty headers are passed on purpose to replace the shared ones: the request carries neither
    // the log-in nor the language.
    return this.request('GET', `${this.baseUrl}/api/geolocation`, { headers: new HttpHeaders() });
  }

  getAWSDetails(): Reply<IUploadPolicy> {
    return this.get('/api/aws');
  }

  // Menus

  getOffersfeed(options: IFeedOptions): Reply<IPaged<IOffer>> {
    // menuFeedQuery fills in what is blank: without an order the menus come by date, descending,
    // and without a category type it asks for food.
    return this.get('/api/public/offers-feed/v4', menuFeedQuery(options));
  }

  /** Uncalled: */
  getComingSoonOffers(options: IFeedOptions): Reply<IPaged<IOffer>> {
    return this.get('/api/public/coming-soon-offers/v2', comingSoonQuery(options));
  }

  /** How many menus are on offer near the point. */
  hasNearbyMenus(latitude: number | null, longitude: number | null): Reply<number> {
    // A null coordinate is not left out of the query but sent as null.
    return this.get('/api/public/offers-feed/get-total-offers-feed-count', { latitude, longitude });
  }

  /** Uncalled: how many menus are on offer anywhere. */
  loadActiveOffersCount(): Reply<number> {
    return this.get('/api/public/offers/active-count');
  }

  getOfferById(id: number, type?: string): Reply<IOffer> {
    // The type is spelled with a hyphen here, while grabOffer compares offerType with an
    // underscore. Any other value, or none, leads to the path of ordinary menus.
    return this.get(type === 'reward-offer' ? path`/api/public/reward-offers/${id}` : path`/api/public/offers/${id}`);
  }

  /** Uncalled: */
  getCompleteOfferById(id: number, offerType?: string): Reply<IOffer> {
    return this.get(
      offerType === 'reward_offer' ? path`/api/public/reward-offers/${id}` : path`/api/public/offers/v2/${id}`,
    );
  }

  getOfferByKey(key: string): Reply<IOffer> {
    return this.get(path`/api/public/offers/key/${key}`);
  }

  /** Uncalled: */
  getRewardOfferByBusinessKey(key: string): Reply<IOffer> {
    return this.get(path`/api/public/reward-offers/key/${key}`);
  }

  getConfirmedCustomers(id: number): Reply<IConfirmedCustomer[]> {
    return this.get(path`/api/public/offers/${id}/confirmed-customers`);
  }

  offerViewed(id: number, locationId: number, { latitude, longitude }: Point, price: number | string): Reply {
    return this.post(path`/api/public/offers/${id}/viewed`, { latitude, longitude, price, locationId });
  }

  notifyOffer(id: number, startsInMinutes: number): Reply {
    return this.post(path`/api/public/offers/${id}/notify-when-available`, { startsInMinutes });
  }

  /** Uncalled: */
  grabOffer(offer: IGrabbedOffer, location: Point): Reply {
    const { id, offerType } = offer;
    // The type decides the path alone; grabBody builds the body for both kinds.
    return this.post(
      offerType === 'reward_offer' ? path`/api/public/reward-offers/${id}/grab` : path`/api/public/offers/${id}/grab`,
      grabBody(offer, location),
    );
  }

  /**
   * A reserved price of 12 is sent as 12, but a missing price and a price of 0 both become -1,
   * since || treats them alike. Mind the names too: expiringInMinutes of the menu goes out as
   * expireInMinutes.
   */
  redeemOffer(offer: IOffer, { latitude, longitude }: Point): Reply {
    return this.post(path`/api/public/offers/${offer.id}/redeem`, {
      latitude,
      longitude,
      price: offer.reservedPrice || -1,
      businessId: offer.businessId,
      expireInMinutes: offer.expiringInMinutes,
    });
  }

  autoRedeem(data: object): Reply {
    return this.post('/api/public/auto-redeemed-offers', data);
  }

  // Categories

  /** Those of the menus near the point. */
  getCatsByOffers(latitude: number | null, longitude: number | null): Reply<ICategory[]> {
    return this.get('/api/public/offer-categories', { latitude, longitude });
  }

  /** Uncalled: `getCatsByOffers` under another name. */
  getCategories(latitude: number | null, longitude: number | null): Reply<ICategory[]> {
    return this.getCatsByOffers(latitude, longitude);
  }

  /**
   * Takes no position, so unlike getCatsByOffers it does not depend on where the customer is.
   */
  getAllCategories(): Reply<ICategory[]> {
    return this.get('/api/categories');
  }

  /** Every category, marked with whether the customer follows it. */
  subscribeCategories(): Reply<ICategory[]> {
    // The slash at the end belongs to this path; the one updateCategories posts to has none.
    return this.get('/api/public/category/subscription/');
  }

  /** Takes the whole list: the customer follows the marked ones and no others. */
  updateCategories(categoryList: ICategory[]): Reply {
    // Start from the full list that subscribeCategories returns and change its marks. A category
    // left out of the list counts as not followed.
    return this.post('/api/public/category/subscription', { categoryList });
  }

  // Kitchens

  /** A kitchen with several locations comes once for each. */
  getPlacesfeed(options: IFeedOptions): Reply<IPaged<IPlace>> {
    return this.get('/api/public/business-feed', kitchenFeedQuery(options));
  }

  getPlacesCategories(
    latitude: number | null,
    longitude: number | null,
  ): Reply<(ICategory & { iconUrl: string | null })[]> {
    return this.get('/api/public/business-categories', { latitude, longitude });
  }

  /**
   * The caller chooses what to sort by but not the direction: followedKitchensQuery fixes it to
   * ascending and ignores sortBy.
   */
  getSubscribedBusinesses(options: IFeedOptions): Reply<IPaged<IPlace>> {
    return this.get('/api/public/subscriptions', followedKitchensQuery(options));
  }

  /** Uncalled: */
  loadSubscribedPlaces(options: IFeedOptions): Reply<IPaged<IPlace>> {
    // Differs from getSubscribedBusinesses in taking the direction from sortBy, and it sends no
    // search term.
    const { latitude, longitude, pageNumber, pageSize, orderBy, sortBy } = options;
    const query = { latitude, longitude, pageNumber, pageSize, orderBy, orderByDirection: sortBy };
    return this.get('/api/public/subscriptions', query);
  }

  subscribeBusiness(businessId: number): Reply {
    return this.post('/api/public/subscriptions/add', { businessId });
  }

  unsubscribeBusiness(businessId: number): Reply {
    return this.post('/api/public/subscriptions/delete', { businessId });
  }

  /**
   * For callers that know a kitchen by its key and not its id. The empty object is sent because
   * post would otherwise send null.
   */
  subscribeBusinessByKey(key: string): Reply {
    return this.post(path`/api/public/subscriptions/key/${key}`, {});
  }

  /** Uncalled: */
  getLoyalBusinesses(pageNumber: number, pageSize: number): Reply<IPaged<IPlace>> {
    return this.get('/api/public/loyalities', { pageNumber, pageSize });
  }

  /** Uncalled: */
  suggestPlace(data: object): Reply {
    return this.post('/api/public/suggest-business', data);
  }

  /**
   * A key of one or two dots makes the returned Observable fail when subscribed to, as such a
   * segment would lead to another path.
   */
  getBusinessByKey(key: string): Reply<IPlace> {
    return this.get(path`/api/public/business/${key}`);
  }

  /**
   * Gives the kitchen once with a list of its locations, where getPlacesfeed repeats it for each.
   */
  getBusinessLocations(key: string): Reply<{ business: IPlace; locations: IPlace[] }> {
    return this.get(path`/api/public/business/v2/${key}`);
  }

  /** What the kitchen offers now. */
  getSinglePlaceDeals(options: IKitchenMenusOptions, coords: Point): Reply<IPaged<IOffer>> {
    // The two together name one location: id 101 with the key main leads to
    // /api/public/business/101/main/feed.
    const { id, locationKey } = options.place;
    return this.get(path`/api/public/business/${id}/${locationKey}/feed`, kitchenMenusQuery(options, coords));
  }

  /**
   * Takes the same options and paging as getSinglePlaceDeals; only the last segment of the path
   * differs.
   */
  getKitchenOldMenus(options: IKitchenMenusOptions, coords: Point): Reply<IPaged<IOffer>> {
    const { id, locationKey } = options.place;
    return this.get(path`/api/public/business/${id}/${locationKey}/history-feed`, kitchenMenusQuery(options, coords));
  }

  getBusnessReviews(businessKey: string, pageNumber: number, pageSize: number): Reply<IPaged<IReview>> {
    return this.get(path`/api/public/business/${businessKey}/reviews`, { pageNumber, pageSize });
  }

  /** How often each number of stars was given. */
  getBusinessRating(businessKey: string): Reply<{ ratings: { rating: number; count: number }[]; totalCount: number }> {
    return this.get(path`/api/public/business/${businessKey}/ratings`);
  }

  // The customer's lists

  blockPlace(data: { customerId: number; businessId: number }): Reply {
    return this.post('/api/public/block-business', data);
  }

  unblockBusiness(data: { customerId: number; businessId: number }): Reply {
    return this.post('/api/public/block-business/delete', data);
  }

  getBlockedPlaces(): Reply<IPaged<IPlace>> {
    // The caller has no say in the paging of this list, as both numbers are fixed.
    return this.get('/api/public/block-business', { pageSize: -1, pageNumber: -1 });
  }

  blockOffer(id: number): Reply {
    return this.post(path`/api/public/offers/${id}/block`, {});
  }

  unblockDeals(id: number): Reply {
    return this.post(path`/api/public/offers/${id}/unblock`, {});
  }

  getBlockedDeals(
    pageNumber: number,
    pageSize: number,
  ): Reply<IPaged<{ id: number; imageUrl: string | null; title: string }>> {
    return this.get('/api/public/offers/blocked', { pageSize, pageNumber });
  }

  postWishList(data: { offerId: number }): Reply {
    return this.post('/api/public/wishlist', data);
  }

  /**
   * The page size comes first here and in loadAlerts, but second in getBlockedDeals and
   * getMyOrders. Both are plain numbers, so the compiler accepts a swap: getWishList(1, 20) asks
   * for page 20 with one row to a page.
   */
  getWishList(pageSize: number, pageNumber: number): Reply<IPaged<IOffer>> {
    return this.get('/api/public/wishlist', { pageSize, pageNumber });
  }

  deleteWishList(id: number): Reply {
    return this.delete(path`/api/public/wishlist/${id}`);
  }

  deleteSavedOffer(offerId: number): Reply {
    return this.delete(path`/api/public/customer-offers/${offerId}`);
  }

  // Orders

  reserveMenu(booking: IBooking): Reply<{ order: IOrder }> {
    // A booking and a checkout go to different endpoints with different bodies, yet both answer
    // with the order, so callers can treat the result alike.
    return this.post('/api/public/orders/v2', bookingBody(booking));
  }

  createOrder(checkout: ICheckout): Reply<{ order: IOrder }> {
    return this.post('/api/public/orders', checkoutBody(checkout));
  }

  /**
   * Leaving the status out sends all, so the server receives a status either way.
   */
  getMyOrders(pageNumber: number, pageSize: number, status = 'all'): Reply<IPaged<IOrder>> {
    return this.get('/api/public/orders', { pageSize, pageNumber, status });
  }

  /**
   * The id may be a number or text, since it becomes a segment of the path in both cases.
   */
  getOrderDetail(id: number | string): Reply<{ order: IOrder; items: ICustOrderItem[] }> {
    return this.get(path`/api/public/orders/${id}`);
  }

  cancelOrder(orderId: number, data: { comments: string }): Reply {
    // The version follows the order's number here, as in 3001/v2/cancel, and does not precede it
    // as in the path of getCompleteOfferById.
    return this.put(path`/api/public/orders/${orderId}/v2/cancel`, data);
  }

  /** What a courier takes from the kitchen to the customer, in cents. */
  getDeliveryQuote(pickup: Point, dropoff: Point): Reply<{ fee: number }> {
    // The names of these parameters begin with capitals, unlike those of the other queries. Phone
    // numbers and addresses go out as null, so the quote rests on the two points alone. A fee of
    // 599 means 5.99.
    return this.get('/api/public/customer/deliveries/qoute', {
      PickupLatitude: pickup.latitude,
      PickupLongitude: pickup.longitude,
      PickupPhoneNumber: null,
      PickupAddress: null,
      DropoffLatitude: dropoff.latitude,
      DropoffLongitude: dropoff.longitude,
      DropoffPhoneNumber: null,
      DropoffAddress: null,
    });
  }

  rateBusiness(
    businessKey: string,
    feedback: { orderId: number | string; comments: string; rating: number; isAnonymous: boolean },
  ): Reply {
    // The path names the kitchen by its key, while the order being rated is named in the body.
    return this.post(path`/api/public/rate-business/${businessKey}`, feedback);
  }

  /** Tells whether the order was completed. */
  customerReviewed(answer: { orderId: number | string; comments: string; reply: boolean }): Reply {
    return this.post('/api/public/orders/confirmed-order-reply', answer);
  }

  /** Uncalled: */
  createDispute(businessId: number, orderId: number, customerEmail: string, disputeComments: string): Reply {
    // Both ids are sent as text: 101 and 3001 become "101" and "3001".
    const [business, order] = [businessId, orderId].map(String);
    return this.post('/api/public/disputes', { businessId: business, orderId: order, customerEmail, disputeComments });
  }

  // Cards, addresses, payments

  addCard(data: { stripeToken: string; isDefault: true }): Reply<{ card: IPaymentCard }> {
    // The type of isDefault admits nothing but true, so adding a card also makes it the default
    // one.
    return this.post('/api/public/cards', data);
  }

  updatePaymentCard(card: IPaymentCard): Reply {
    // The flag stands after the spread and so overrides the card's own value: saving a card that
    // was not the default makes it so.
    return this.put(path`/api/public/cards/${card.id}`, { ...card, isDefault: true });
  }

  /** Uncalled: */
  setDefaultCard(id: number): Reply {
    // Sends the flag by itself, where updatePaymentCard sends the whole card.
    return this.put(path`/api/public/cards/${id}`, { isDefault: true });
  }

  getAllCards(): Reply<IPaymentCard[]> {
    return this.get('/api/public/cards/10');
  }

  deleteCard(id: number): Reply {
    return this.delete(path`/api/public/cards/${id}`);
  }

  addAddress(address: Partial<IShippingAddress>): Reply<{ item: ISavedAddress }> {
    return this.post('/api/public/addresses', address);
  }

  updateAddress(address: ISavedAddress): Reply {
    // As with cards, the order matters: an address holding isDefault: false is still sent with
    // true.
    return this.put(path`/api/public/addresses/${address.id}`, { ...address, isDefault: true });
  }

  getAllAddresses(): Reply<ISavedAddress[]> {
    return this.get('/api/public/addresses');
  }

  deleteAddress(id: number): Reply {
    return this.delete(path`/api/public/addresses/${id}`);
  }

  getBillingHistory(pageNumber: number, limit: number): Reply<IPaged<ITransaction>> {
    // This endpoint calls the size of a page limit, where the other lists say pageSize.
    return this.get('/api/public/payments', { source: 'zestory', pageNumber, limit });
  }

  // Alerts, chat, support, links

  loadAlerts(pageSize: number, pageNumber: number): Reply<IPaged<IAlert>> {
    return this.get('/api/public/customer-alerts', { pageSize, pageNumber });
  }

  deleteSingleAlert(id: number): Reply {
    return this.delete(path`/api/public/customer-alerts/${id}`);
  }

  /**
   * The word delete-all stands where deleteSingleAlert puts an id. Ids are numbers, so the two
   * paths cannot be confused.
   */
  deleteAllAlert(): Reply {
    return this.delete('/api/public/customer-alerts/delete-all');
  }

  /** Marks every alert as seen. */
  updateAlertsCount(): Reply {
    return this.post('/api/public/customer-alerts/mark-all-checked', {});
  }

  /** Sent at once: nobody waits for the badge of the app's icon. */
  clearBadge(businesses: number[]): void {
    // The subscription is not handed out, so a caller can neither cancel this nor learn how it
    // ended. Without the error handler, RxJS would report a failed request as an uncaught error.
    this.post('/api/public/badge', { badge: 0, businesses }).subscribe({
      error: (failure: Error) => console.warn('The badge was not cleared:', failure.message),
    });
  }

  /** Notifies the other participant of a conversation. */
  sendChatPush(
    conversation: { id: string },
    customerId: number,
    message: string,
    { username, thumb }: { username: string; thumb: string | null },
  ): Reply {
    // The receiver splits the payload at these two characters.
    const name = username.replace(/[,=]/g, '');
    // A sender called "Eve,type=order" comes out as username=Evetypeorder and so cannot add a
    // second type. Without a thumb the payload ends in thumbUrl=null.
    const payload = `type=chat,convId=${conversation.id},username=${name},thumbUrl=${thumb}`;
    // The username beside the payload is the full name, with its commas and equals signs.
    return this.post('/api/public/push', { userId: customerId, userType: 'customer', message, username, payload });
  }

  /**
   * The order is null when the message is not about one.
   */
  customerSupport(data: { message: string; emailAddress: string; orderId: number | null }): Reply {
    return this.post('/api/public/support', data);
  }

  /** What a shared key names. */
  getDataByKey(
    key: string,
  ): Reply<{ type: 'business'; business: { key: string } } | { type: 'offer'; offer: { key: string } }> {
    // Check type first: it tells which of the two other fields is present. The key inside can then
    // go to getBusinessByKey or getOfferByKey.
    return this.get(path`/api/common/${key}`);
  }

  /** Uncalled: */
  getBranchUrlData(url: string): Reply {
    return this.post('/api/branch/url-data', { url });
  }

  /** Uncalled: */
  getAppShareUrl(): Reply<{ url: string }> {
    return this.get('/api/public/share-url/app');
  }

  /**
   * Like the three helpers below, this joins the path to the base URL as it stands, so variable
   * parts must have gone through the path tag before. Inside the helpers that tag is hidden by the
   * parameter of the same name. No headers are passed, which leaves request to use those of the
   * current log-in.
   */
  private get<Data>(path: string, query?: Query): Reply<Data> {
    return this.request('GET', this.baseUrl + path, { query });
  }

  /**
   * Leaving the body out sends null, while a caller that passes {} sends an empty object.
   */
  private post<Data>(path: string, body: unknown = null): Reply<Data> {
    return this.request('POST', this.baseUrl + path, { body });
  }

  private put<Data>(path: string, body: unknown): Reply<Data> {
    return this.request('PUT', this.baseUrl + path, { body });
  }

  /**
   * Sends neither query nor body, so the path alone has to say what is deleted.
   */
  private delete<Data>(path: string): Reply<Data> {
    return this.request('DELETE', this.baseUrl + path);
  }
}

/**
 * The || replaces 0 as well as a missing number: page 0 turns into page 1 and a size of 0 into 10.
 * Page 3 without a size asks for page 3 with ten menus.
 */
function kitchenMenusQuery({ pageNumber, pageSize }: IKitchenMenusOptions, { latitude, longitude }: Point): Query {
  return { longitude, latitude, pageNumber: pageNumber || 1, pageSize: pageSize || 10 };
}
