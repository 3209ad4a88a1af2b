/*
 * Turns the cart held by CartManagerService into one order. While the page is shown it listens to
 * the cart: a change fetches the kitchen again through CartDelivery, and clearing resets the page.
 * Checkout passes through sign-up, account check, address and payment, and stops at the first that
 * is lacking. Only then is an earlier unanswered order looked for, and a new one sent if none will
 * do. The cart is emptied once an order stands for it, and that order's page opens.
 */
import { Component, Injector, afterNextRender, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { TranslatePipe } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { dayjs, fromServer } from '../../../base/dates';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { onBackKey } from '../../../navigation/on-back-key';
import { BusyDirective } from '../../components/busy/busy.directive';
import { GoogleMapComponent } from '../../components/google-map/google-map.component';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import type { IMenuVariation } from '../../interfaces/offer';
import type { IOrder } from '../../interfaces/order';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import type { IUser } from '../../interfaces/user';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { NeighbourhoodPipe } from '../../pipes/neighbourhood.pipe';
import { OfferAddressMakerPipe } from '../../pipes/offer-address-maker.pipe';
import { ToFixedPipe } from '../../pipes/to-fixed.pipe';
import { Accounts } from '../../services/account/accounts';
import { SignIn } from '../../services/account/sign-in';
import { answerTo } from '../../services/backend/backend-client';
import { Constants } from '../../services/backend/constants';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { type IPosition, LocationService } from '../../services/device/location.service';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { Menus } from '../../services/menus/menus';
import { CartManagerService, type ICartItem } from '../../services/orders/cart-manager.service';
import { orderLine } from '../../services/orders/order-line';
import { OrderPlacing } from '../../services/orders/order-placing';
import { linesOf } from '../../services/orders/order-record';
import { UnansweredOrders } from '../../services/orders/unanswered-orders';
import { Markers } from '../../services/state/markers';
import { StorageService } from '../../services/state/storage.service';
import { Tabs } from '../../services/state/tabs';
import { UserService } from '../../services/state/user.service';
import { CartDelivery } from './cart-delivery';

const LAST_ADDRESS = 'SHOPPING_CART_LAST_USED_ADDRESS';
/**
 * Stored in place of a card when the last order was paid in cash.
 */
const CASH = 'CASH_ON_DELIVERY';

/** The menus that a customer has put aside, all from one kitchen, and the way to order them together. */
@Component({
  selector: 'page-shopping-cart',
  imports: [
    BusyDirective,
    GeolocationPipe,
    GoogleMapComponent,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    NeighbourhoodPipe,
    OfferAddressMakerPipe,
    TextFieldComponent,
    ToFixedPipe,
    TranslatePipe,
  ],
  providers: [CartDelivery],
  templateUrl: './shopping-cart.page.html',
  styleUrl: './shopping-cart.page.scss',
  host: { '[inert]': 'placingOrder' },
})
export class ShoppingCartPage {
  protected readonly ways = [
    { shipType: 'delivery' as const, label: 'delivery' },
    { shipType: 'pickup' as const, label: 'PICKUP' },
  ];
  /**
   * Stays undefined while isCod is true; whatever sets one of the two has to keep the other in
   * step.
   */
  protected selectedCard?: IPaymentCard;
  protected isCod = false;
  protected extraNotes = '';
  /**
   * Locks the page while an order is on its way: it makes the host element inert, answers the back
   * key and turns away a second checkout.
   */
  protected placingOrder = false;
  protected isMapOpen = false;
  protected userLocation?: IPosition['coords'];

  protected readonly delivery = inject(CartDelivery);
  protected readonly close = closePage();
  private readonly content = viewChild.required(IonContent);
  private readonly injector = inject(Injector);
  private readonly srvCart = inject(CartManagerService);
  private readonly placing = inject(OrderPlacing);
  private readonly unanswered = inject(UnansweredOrders);
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvStorage = inject(StorageService);
  private readonly markers = inject(Markers);
  private readonly srvLocation = inject(LocationService);
  private readonly accounts = inject(Accounts);
  private readonly signIn = inject(SignIn);
  private readonly menus = inject(Menus);
  private readonly tabs = inject(Tabs);
  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private $CartAction?: Subscription;

  constructor() {
    onBackKey(() => this.placingOrder);
  }

  ionViewDidEnter() {
    void this.checkTabParams();
    // Only lives while the page is shown: ionViewWillLeave ends it, and each entry subscribes
    // anew.
    this.$CartAction = this.srvCart.$CartAction.subscribe(({ action }) => {
      if (action === 'CART_CLEARED') this.clearValues();
      else this.refreshCartItems();
    });
    this.refreshCartItems();
    void this.getDefaultInfo();
    void this.locate();
  }

  ionViewWillLeave() {
    this.$CartAction?.unsubscribe();
    // Answers still under way are dropped, because CartDelivery compares each one with the request
    // it remembers.
    this.delivery.cancel();
  }

  protected get order() {
    return this.srvCart.getCurrentOrder();
  }

  protected get user(): IUser {
    return this.srvUser.get();
  }

  protected get isRegistered(): boolean {
    return this.srvUser.isRegistered();
  }

  /**
   * The first menu speaks for all, since a cart holds menus from one kitchen. An empty cart falls
   * back to USD.
   */
  protected get currency(): string {
    return this.order.offers[0]?.businessCurrency ?? 'USD';
  }

  protected get bill() {
    const { subtotal, totalQty } = sumOf(this.order.offers);
    // The menus are priced in whole units, the delivery fee in cents. A subtotal of 17 and a fee
    // of 350 make 20.5. A fee not known yet counts as 0 here, though sendOrder refuses to go on
    // without one.
    return { subtotal, totalQty, totalAmount: subtotal + (this.delivery.deliveryFee ?? 0) / 100 };
  }

  /**
   * Says nothing about the fee itself: after a failed quote the page is ready again, and sendOrder
   * asks once more.
   */
  protected get isReady(): boolean {
    const { business, isUpdatingKitchen, isUpdatingDeliveryQuote } = this.delivery;
    return Boolean(business) && !isUpdatingKitchen && !isUpdatingDeliveryQuote;
  }

  protected async clearCart(): Promise<void> {
    if (await isYes(this.srvAlert.confirmAlert('CART_CLEAR_CONFIRMATION'))) this.srvCart.clearCart();
  }

  protected async removeMenu(item: ICartItem, isSure = false): Promise<void> {
    const question = 'CART_REMOVE_MENU_CONFIRMATION';
    if (isSure || (await isYes(this.srvAlert.confirmAlert(question)))) this.srvCart.removeItem(item);
  }

  protected incrVariationQty(item: ICartItem, variation: IMenuVariation): void {
    // The variation is changed in place, and the cart then receives a shallow copy of the item
    // that still shares the same variations.
    variation.qty = (variation.qty ?? 0) + 1;
    this.srvCart.updateItem({ ...item });
  }

  protected async decrVariationQty(item: ICartItem, variation: IMenuVariation): Promise<void> {
    const qty = (variation.qty ?? 0) - 1;
    // Going from 1 to 0 removes the variation, without a question because isSure is passed as
    // true.
    if (qty < 1) return this.removeVariationItem(item, variation, true);
    variation.qty = qty;
    this.srvCart.updateItem({ ...item });
  }

  protected async removeVariationItem(item: ICartItem, variation: IMenuVariation, isSure = false): Promise<void> {
    // A menu cannot stay without its only variation, so the whole menu goes, with the question
    // unless isSure is set.
    if (item.variations.length === 1) return this.removeMenu(item, isSure);
    variation.inCart = false;
    this.srvCart.updateItem({ ...item });
  }

  protected async changeCard(): Promise<void> {
    if (!(await this.checkRegisteredUser())) return;
    const answer = await this.modals.open('CreditCardsPage', {
      mode: 'SELECT',
      selectPaymentMethod: true,
      selectedPayment: { descp: this.isCod ? 'cash' : 'credit_card', last4cardNum: this.selectedCard?.last4 },
      cashOnDeliveryActive: this.order.offers[0]?.cashOnDeliveryActive,
    });
    // Closed without a choice: the payment stays as it was.
    if (!answer) return;
    this.isCod = answer === 'cash';
    this.selectedCard = answer === 'cash' ? undefined : answer;
  }

  protected async changeAddress(): Promise<void> {
    if (!(await this.checkRegisteredUser())) return;
    const { selectedAddress: preSelect } = this.delivery;
    // With nothing selected and nothing saved there would be only an empty list to choose from, so
    // the customer goes straight to adding an address.
    if (!preSelect && !this.user.shippingAddress.addresses.length) return this.addNewAddress();
    const address = await this.modals.open('ShippingAddressesPage', { mode: 'SELECT', preSelect });
    if (address) await this.delivery.changeAddress(address);
  }

  /** Shows the kitchen only roughly: its host has accepted nothing yet. */
  protected viewMap(): void {
    this.isMapOpen = true;
    // The map takes up room only after the next render, so scrolling sooner would stop short of
    // it. The injector is passed because this method runs outside an injection context.
    afterNextRender(() => void this.content().scrollToBottom(300), { injector: this.injector });
  }

  /**
   * Each missing piece is asked for and ends the attempt, so the customer taps again afterwards.
   * The checks for address and card are also what the non-null assertions in sendOrder rely on.
   */
  protected async checkout(): Promise<void> {
    if (this.placingOrder || !(await this.checkRegisteredUser())) return;
    if (!this.accounts.isAccountVerified()) return this.tabs.selectTab('MORE');
    if (this.delivery.shipType === 'delivery' && !this.delivery.selectedAddress) {
      await this.srvAlert.tell('SELECT_SHIPPING_ADDRESS');
      return this.changeAddress();
    }
    if (!this.isCod && !this.selectedCard) {
      await this.srvAlert.tell('SELECT_PAYMENT_METHOD');
      return this.changeCard();
    }
    this.placingOrder = true;
    // The lock is lifted however the attempt ends, or the page would stay inert.
    await this.placeOrder().finally(() => (this.placingOrder = false));
  }

  /** Uncalled: empties a cart that holds a menu whose last hour for orders has begun. */
  checkMenuItemsValidity(): boolean {
    // One late menu is enough to empty the whole cart.
    const isValid = !this.order.offers.some(isTooLate);
    if (!isValid) {
      this.srvAlert.tell('CART_MENU_INVALID_ERROR');
      this.srvCart.clearCart();
    }
    return isValid;
  }

  private async placeOrder(): Promise<void> {
    // Names the order when looking for an earlier one and when placing a new one, so both must use
    // the same text. Needs at least one menu in the cart.
    const what = `cart of kitchen ${this.order.offers[0].businessId}`;
    // Read once before anything is awaited, so that the comparison and the new order speak of the
    // same choice.
    const { choice } = this;
    try {
      const earlier = await this.unanswered.find(what, (order) => this.marksOf(order));
      // True only if an earlier order was found and isWantedToo answers no; that order is then
      // shown and nothing is sent.
      const isEnough = earlier && !(await this.placing.isWantedToo(choice, earlier));
      const order = isEnough ? earlier.order : await this.sendOrder(what, choice);
      if (!order) return;
      // A new order always empties the cart. An earlier one does so only if it holds the same
      // menus and pieces: if it had 2 of a dish and the cart now has 3, the cart stays.
      const isOrdered = !isEnough || this.marksOf(order) === this.contentOf(this.items);
      if (isOrdered) this.srvCart.clearCart();
      await this.stack.push('OrderDetailPage', { order });
    } catch {
      // A failed search, a missing position, a missing courier price and a broken request all end
      // here, with the cart still full.
      this.srvToast.say('GENERAL_ERROR');
    }
  }

  /** Undefined if the order was not placed; rejects if it could not be sent. */
  private async sendOrder(what: string, choice: string): Promise<IOrder | undefined> {
    const { delivery, isCod, selectedCard, items } = this;
    // One more try for a courier's price. getDeliveryQuote reports a failure without rejecting,
    // hence the check below. It compares with undefined because 0 is a valid fee, as for a pickup.
    if (delivery.deliveryFee === undefined) await delivery.getDeliveryQuote();
    const { deliveryFee, selectedAddress, shipType } = delivery;
    if (deliveryFee === undefined) throw new Error('No courier has named a price');
    // Rejects without a position, and then no order is sent.
    const { coords: latlng } = await this.srvLocation.getCurrentLocation();

    // Remembered before the server answers, so the choice is kept even if the order fails.
    this.setLastUsedOptions();
    // An id of 0 goes out where there is none to name: no address unless it is a delivery, no card
    // when paying cash.
    const request = this.srvGW.createOrder({
      items,
      shipType,
      addressId: shipType === 'delivery' ? selectedAddress!.id : 0,
      cardId: isCod ? 0 : selectedCard!.id,
      menuNotes: this.extraNotes,
      latlng,
      paymentMethod: isCod ? 'cash' : 'credit_card',
      deliveryFee,
    });
    // The marks come from the very items that were sent, in the form marksOf later gives an order
    // from the server.
    return this.placing.place({ what, marks: this.contentOf(items), choice, request });
  }

  /** Unlike a dish, a cart names no hour: the same one is often ordered again on another day. */
  private marksOf(order: IOrder): string {
    // Only an order added within the last day is described by its content; one from 30 hours ago
    // is not taken for this cart.
    const isRecent = fromServer(order.dateAdded).isAfter(dayjs().subtract(1, 'day'));
    return isRecent ? this.contentOf(linesOf(order)) : '';
  }

  private get items() {
    return this.order.offers.map((item) => orderLine(item, item.variations));
  }

  /** All that the customer has chosen, to compare with another order of the cart. */
  private get choice(): string {
    // What does not matter for the order is left out: an address still selected during a pickup,
    // or a card while paying cash, becomes false and makes no difference. Spaces around the notes
    // do not count either.
    const { shipType, selectedAddress } = this.delivery;
    const address = shipType === 'delivery' && selectedAddress?.id;
    const card = !this.isCod && this.selectedCard?.id;
    return JSON.stringify([this.contentOf(this.items), shipType, address, card, this.extraNotes.trim()]);
  }

  /** The menus with what was chosen of them, to compare. */
  private contentOf(lines: { offerId: number; metaData: string }[]): string {
    const pieces = (line: { metaData: string }) =>
      this.menus.parseMenuVariations(line).map(({ title, qty }) => `${qty} ${title}`);
    // Menu 207 with 2 Large and 1 Small becomes "207,2 Large,1 Small". Sorting the lines makes the
    // order in which menus were added irrelevant; the order of variations within a menu still
    // counts.
    return String(lines.map((line) => [line.offerId, ...pieces(line)]).sort());
  }

  /** A host's menu from a chat is put into the cart with all that it holds. */
  private async checkTabParams(): Promise<void> {
    const params = Constants.getTabsParams<{ for: string; action: string; value: { id: number } }>();
    // Parameters meant for another page or action are left alone.
    if (params?.for !== 'SHOPPINGCARTPAGE' || params.action !== 'ADD_CUSTOM_MENU') return;
    this.srvLoader.showLoading();
    const reply = await answerTo(this.srvGW.getOfferById(params.value.id));
    // Hidden before the answer is judged, so the error message does not appear under the loader.
    this.srvLoader.hideLoading();
    if (reply?.status === 'ok') {
      const variations = this.menus
        .parseMenuVariations(reply.data)
        .map((variation) => ({ ...variation, inCart: true }));
      // A menu that is already in the cart is not added a second time.
      if (!this.srvCart.isOfferInCart(reply.data)) await this.srvCart.addToCart({ ...reply.data, variations });
    } else {
      await this.srvAlert.tell('CART_ADD_MENU_ERROR');
    }
  }

  private refreshCartItems(): void {
    // The first menu's key is enough for a cart from one kitchen; an empty cart asks for nothing.
    const [item] = this.order.offers;
    if (item) void this.delivery.getBusiness(item.businessKey);
  }

  /**
   * The address and the payment stay chosen; only the kitchen, the quote, the way of shipping and
   * the notes are reset.
   */
  private clearValues(): void {
    this.delivery.clear();
    this.extraNotes = '';
  }

  /** What the customer used last, else the default. What was chosen meanwhile stays. */
  private async getDefaultInfo(): Promise<void> {
    // Both are read side by side, and a failed read counts as nothing stored, so the defaults step
    // in.
    const [address, payment] = await Promise.all([
      this.srvStorage.getItem<ISavedAddress | null>(LAST_ADDRESS).catch(() => null),
      this.markers.getLastPayment().catch(() => null),
    ]);
    // Checked after the reading, not before, because the customer may have chosen something in the
    // meantime.
    if (!this.selectedCard && !this.isCod) {
      this.isCod = payment === CASH;
      if (payment !== CASH) this.selectedCard = payment ?? this.srvUser.getDefaultPaymentMethod();
    }
    const chosen = address ?? this.srvUser.getDefaultAddress();
    // Goes through changeAddress so that a courier's price for this address is fetched as well.
    if (chosen && !this.delivery.selectedAddress) await this.delivery.changeAddress(chosen);
  }

  private setLastUsedOptions(): void {
    // A failed write is ignored: it only costs the preselection next time and must not stop the
    // order.
    this.srvStorage.setItem(LAST_ADDRESS, this.delivery.selectedAddress).catch(() => undefined);
    void this.markers.setLastPayment(this.isCod ? CASH : this.selectedCard);
  }

  private async locate(): Promise<void> {
    const position = await this.srvLocation.getCurrentLocation().catch(() => undefined);
    this.userLocation = position?.coords;
  }

  private addNewAddress(): void {
    void this.stack.push('SelectLocationPage', { openPageAfter: 'AddShippingAddressPage', openedAs: 'page' });
  }

  /** A guest signs up first and then taps again. */
  private async checkRegisteredUser(): Promise<boolean> {
    if (this.isRegistered) return true;
    await this.signIn.openVerificationModal('', ({ action }) => {
      if (action === 'CUSTOMER_LOGGED_IN') this.customerLoggedIn();
    });
    return false;
  }

  private customerLoggedIn(): void {
    // Only after the sign-in is it known who the guest is. If the menus are the customer's own,
    // the cart is emptied and no defaults are loaded.
    if (this.order.offers[0]?.chatId === this.user.id) {
      this.srvAlert.tell('YOU_CANNOT_YOUR_OWN_KITCHEN_ORDER');
      this.srvCart.clearCart();
      return;
    }
    // The defaults depend on the account, so they are read again for the customer who has just
    // signed in.
    void this.getDefaultInfo();
    this.refreshCartItems();
  }
}

function isTooLate({ orderBeforeTime }: ICartItem): boolean {
  // Only the leading number counts, as an hour: a limit of 17 is still open at 16:59 and too late
  // from 17:00. No limit or 'ALL_DAY' is never too late.
  return Boolean(orderBeforeTime) && orderBeforeTime !== 'ALL_DAY' && parseInt(orderBeforeTime, 10) <= dayjs().hour();
}

/** Of the pieces that were chosen, in units of the kitchen's currency. */
function sumOf(offers: Pick<ICartItem, 'variations'>[]): { subtotal: number; totalQty: number } {
  // All variations of all menus in one list. Prices may be text and are converted: '8.3' twice and
  // '4' once give a subtotal of 20.6 and a quantity of 3. A missing qty counts as 0.
  const pieces = offers.flatMap(({ variations }) => variations);
  return {
    subtotal: pieces.reduce((sum, { price, qty = 0 }) => sum + Number(price) * qty, 0),
    totalQty: pieces.reduce((sum, { qty = 0 }) => sum + qty, 0),
  };
}
