/*
 * Runs the menu editor from first fill to saved record. `ngOnInit` starts either a new menu or a
 * stored one in `EditedMenu`, the rows of the option sheet open pickers, and `continue` checks the
 * fields before `saveOffer` builds the record and gives it to `MenuSaving`. The component provides
 * these editing services itself, so they share one state within a page and start afresh with the
 * next. A new menu leaves through the share page or goes back to the opener as the answer.
 */
import { Component, type ElementRef, Injector, type OnInit, afterNextRender, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { BusyDirective } from '../../../consumer/components/busy/busy.directive';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import { PhotoDirective } from '../../../consumer/components/photo/photo.directive';
import { refuseField } from '../../../consumer/components/refuse-field';
import { TextFieldComponent } from '../../../consumer/components/text-field/text-field.component';
import { EPhotoSelecType } from '../../../consumer/interfaces/enums';
import type { ICreatedMenu, IHostOffer, IPickedPhoto } from '../../../consumer/interfaces/offer';
import { keyboardMode } from '../../../consumer/services/device/keyboard-mode';
import { SoftKeyboard } from '../../../consumer/services/device/soft-keyboard';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { PopoverService } from '../../../consumer/services/dialogs/popover.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { dropExcess } from '../../../consumer/services/menus/menu-price';
import { type IMenuRequests, MenuSaving } from '../../../consumer/services/menus/menu-saving';
import { Menus } from '../../../consumer/services/menus/menus';
import { MenuPhotos } from '../../../consumer/services/photos/menu-photos';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { UserService } from '../../../consumer/services/state/user.service';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { onBackKey } from '../../../navigation/on-back-key';
import type { PageAnswer } from '../../../navigation/pages';
import { BusinessService } from '../../providers/business.service';
import { RecokgnizationProvider } from '../../providers/recokgnization';
import { EditedMenu } from './edited-menu';
import type { EditorOptionType } from './editor-options';
import { HourPickers } from './hour-pickers';
import { faultInPrice } from './menu-checks';
import { MenuItems } from './menu-items';
import { MenuMedia } from './menu-media';
import { MenuPickers } from './menu-pickers';
import { changedMenu, newMenu } from './menu-record';
import { OptionSheetComponent } from './option-sheet.component';

/** Uncalled: where a host makes a menu or changes one, all on one page. Hands back the new menu. */
@Component({
  selector: 'page-add-offer',
  imports: [
    BusyDirective,
    IonContent,
    IonIcon,
    OptionSheetComponent,
    PageHead,
    PhotoDirective,
    TextFieldComponent,
    TranslatePipe,
  ],
  providers: [EditedMenu, HourPickers, MenuItems, MenuMedia, MenuPhotos, MenuPickers, MenuSaving],
  templateUrl: './add-offer.page.html',
  styleUrl: './add-offer.page.scss',
})
export class AddOffer implements OnInit {
  /**
   * Counts only together with `editOfferDate`; with either one missing, the page starts a new
   * menu. After that, `menu.stored` decides how to save.
   */
  isEditing = false;
  /** The stored menu, as the host's lists have it. */
  editOfferDate?: IHostOffer;
  /** Closes with the new menu; else the page that invites to share it takes this one's place. */
  skipSharing = false;
  /** What a new menu starts with. */
  croppedImages?: Pick<IPickedPhoto, 'id' | 'base64URL'>[] | null;
  /** Callers pass it. */
  isFromOfferList?: boolean;

  /**
   * Follows the focus, not the keyboard itself: `onFocus` sets it and `onBlur` clears it after a
   * delay.
   */
  protected isKeyboardOpened = false;
  protected readonly menu = inject(EditedMenu);
  protected readonly menuPhotos = inject(MenuPhotos);
  protected readonly saving = inject(MenuSaving);

  private readonly firstPhoto = viewChild<ElementRef<HTMLElement>>('firstPhoto');
  private readonly close = closePage<PageAnswer<'AddOffer'>>();
  private readonly refuse = refuseField();
  private readonly items = inject(MenuItems);
  private readonly pickers = inject(MenuPickers);
  private readonly hourPickers = inject(HourPickers);
  private readonly hostMenus = inject(HostMenus);
  private readonly menus = inject(Menus);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly recokgnization = inject(RecokgnizationProvider);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly srvPopover = inject(PopoverService);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly injector = inject(Injector);

  /**
   * What `MenuSaving` calls to send a menu, handed over with each save.
   */
  private readonly requests: IMenuRequests = {
    add: (menu) => this.hostMenus.addMenu(menu),
    update: (menu) => this.hostMenus.updateMenu(menu),
  };

  /** What a tap on a row of the sheet opens. Rows with a switch open nothing. */
  private readonly roads: Partial<Record<EditorOptionType, () => unknown>> = {
    price: () => this.pickers.takePrice(),
    photos: () => this.addPhotos(),
    dineInTime: () => this.hourPickers.deliveryTimeSelector(),
    menu_location: () => this.pickers.selectMenuLocation(),
    'auto-repost': () => this.pickers.repeatMenu(),
    menuStyle: () => this.pickers.selectMenuStyle(),
    gender: () => this.pickers.selectMenuGender(),
    description: () => this.pickers.toggleDescription(),
    minSeats: () => this.pickers.takeMinSeats(),
  };

  constructor() {
    keyboardMode('native', { bar: false });
    // The key takes the same way as the page's own back, so it can't skip the question about a
    // lost title. The handler answers at once, while `back` may still wait for the host.
    onBackKey(() => {
      void this.back();
      return true;
    });
  }

  async ngOnInit(): Promise<void> {
    // Awaited, since `edit` replaces `offerData` as a whole: whatever the steps below might write
    // there sooner would be lost.
    if (this.isEditing && this.editOfferDate) await this.edit(this.editOfferDate);
    else {
      this.menuPhotos.appendPhotos(this.croppedImages ?? []);
      // The form for items starts at the price limit of the currency.
      this.items.frmVariation.price = this.menu.priceLimit;
    }
    void this.pickers.getAddressLocation();
    // The tutorial opens by itself as long as this flag is falsy.
    if (!this.srvUser.get().config.showMenuTutorial) this.showTutorials();
  }

  /**
   * The keyboard is closed first, so those who listen for the action hear of it only afterwards.
   */
  async ionViewWillLeave(): Promise<void> {
    await this.keyboard.closeKeyboard();
    this.srvShared.$PageActions.next({ action: 'KEYBOARD_CLOSED', data: null });
  }

  /** Asks first if a title would be lost. */
  protected async back(): Promise<void> {
    // No way out during a save, be it by button or key, so the page is still there when the save
    // ends.
    if (this.saving.isSaving) return;
    // Only the title counts: a menu of blanks, or one with just a price or photos, is dropped
    // without a question.
    const isWorthAsking = this.menu.offerData.title.trim();
    if (isWorthAsking && !(await isYes(this.srvAlert.confirmAlert('IF_YOU_GO_BACK_CHANGES_DISCARD')))) return;
    // Closes without an answer, which tells the opener that there is no new menu.
    void this.close();
  }

  /**
   * Stops at the first fault, in the order title, price, hours, so the host sees one message at a
   * time. Nothing is saved until all three pass.
   */
  protected continue(): void {
    const { offerData, hours, priceLimit } = this.menu;
    if (!offerData.title.trim()) return this.complain('CREATE_MENU_TITLE_ERROR', 'title');
    const priceFault = faultInPrice(offerData.price, priceLimit);
    if (priceFault) return this.complain(priceFault, 'price');
    // Whether the menu is delivered has a say in which hours are valid. This fault names no field,
    // so only the message shows it.
    const hoursFault = hours.findFault(offerData.isDeliverable);
    if (hoursFault) return this.complain(hoursFault);
    this.saveOffer();
  }

  protected showTutorials(): void {
    const transitions = { enter: 'modal-scale-up-enter', leave: 'modal-scale-up-leave' } as const;
    void this.modals.open('CreateMenuTutorialPage', {}, transitions);
  }

  /**
   * A type without an entry in `roads` is ignored, which is what rows with a switch rely on.
   */
  protected addOption(type: EditorOptionType): void {
    this.roads[type]?.();
  }

  protected openGallery(): void {
    const { photos, photosLimit } = this.menuPhotos;
    const onAddMore = () => void this.menuPhotos.addPhotos(EPhotoSelecType.BROWSE_ALBUM);
    void this.modals.open('GalleryViewPage', { photos, photosLimit, isFromCreatMenu: true, onAddMore });
  }

  /**
   * The menu takes what `dropExcess` returns, not the raw text, so the price follows its rules on
   * every key.
   */
  protected keyupPrice(field: HTMLInputElement): void {
    this.menu.offerData.price = dropExcess(field);
  }

  /** The keypad's own key. */
  protected closeKeypad(): void {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  }

  /** The field has a button, too, which needs no room for a keypad. */
  protected onFocus(target: EventTarget | null): void {
    // Focus on the button gives false, as it is no input element.
    this.isKeyboardOpened = target instanceof HTMLInputElement;
  }

  /** A button of the sheet that was tapped meanwhile is still there. */
  protected onBlur(): void {
    setTimeout(() => (this.isKeyboardOpened = false), 300);
  }

  private async edit(stored: IHostOffer): Promise<void> {
    // Shows the record from the list at once; the latest one then replaces it. The second `edit`
    // builds fields, hours and options anew, so nothing entered in between survives, and the
    // loader stays up for that time.
    this.menu.edit(stored);
    this.srvLoader.showLoading();
    const latest = await this.hostMenus.latest(stored);
    this.srvLoader.hideLoading();
    this.menu.edit(latest);
    this.items.lstVariations = this.menus.parseMenuVariations(latest);
    // Not awaited: the host can work on the menu while its photos are still on their way.
    void this.loadPhotos(latest.id);
  }

  private async loadPhotos(menuId: number): Promise<void> {
    await this.menuPhotos.load(menuId);
    const { photos, photosLimit } = this.menuPhotos;
    // An empty string still marks the row as added, since `setOption` skips only undefined. With
    // fewer photos than the limit the row stays as it was.
    if (photos.length === photosLimit) this.menu.setOption('photos', '');
  }

  private async addPhotos(): Promise<void> {
    // When nothing was added, the row keeps its state and no hint appears.
    if (!(await this.menuPhotos.addPhotos(EPhotoSelecType.BROWSE_ALBUM))) return;
    // The row shows the total, not what was just added: two photos and one more give '3'.
    this.menu.setOption('photos', String(this.menuPhotos.photos.length));
    const { injector } = this;
    // The hint needs the first photo as its anchor, which is in the DOM only after the next
    // render. The injector is passed by hand because there is no injection context left after an
    // `await`.
    if (!this.srvUser.get().showPopover.showPhotos) afterNextRender(() => this.explainPhotos(), { injector });
  }

  private explainPhotos(): void {
    // Undefined if no photo is rendered; the hint is left out then.
    const anchor = this.firstPhoto()?.nativeElement;
    const text: string = this.translate.instant('CHANGE_PHOTOS_POPOVER_TEXT');
    if (anchor) void this.srvPopover.showPopover(anchor, 'showPhotos', text);
  }

  /**
   * Expects fields that `continue` has checked. The title is trimmed here, as the field keeps the
   * blanks the host typed.
   */
  private saveOffer(): void {
    const { menu, saving, requests } = this;
    const { title, price } = menu.offerData;
    const context = {
      metaData: this.items.convertToVariations(title.trim(), price),
      titleSoundX: this.recokgnization.generateTitleSoundX(title.trim()),
      locationId: this.srvBusiness.getManager().locationId,
    };
    if (menu.stored) {
      // The changed record is built when the saving calls this function, the new one below right
      // away. The context is settled beforehand in both cases.
      void saving.updateOffer(menu.stored.id, async () => changedMenu(menu, context), requests, this.close);
    } else {
      void saving.addOffer(newMenu(menu, context), requests, (created, deal) => this.leave(created, deal));
    }
  }

  /**
   * The share page goes on top before this one is removed beneath it, so the host never lands on
   * the page below. If the push fails or sharing is skipped, the page closes with the created menu
   * instead.
   */
  private async leave(created: ICreatedMenu, deal: IHostOffer): Promise<void> {
    const shareDetail = { deal, businessInfo: this.menu.business };
    const isShared = !this.skipSharing && (await this.stack.push('ShareDealPage', { shareDetail }).catch(() => false));
    if (isShared) await this.stack.removeBeneath('AddOffer');
    else await this.close(created);
  }

  /**
   * `field` is left out for faults that belong to no single input. The price limit is offered to
   * each text, though only one with a place for `minValue` shows it.
   */
  private complain(fault: string, field?: string): void {
    if (field) this.refuse(field);
    const message = supplant(this.translate.instant(fault), { minValue: this.menu.priceLimit });
    this.srvToast.show({ message, duration: 4000, showCloseButton: true });
  }
}
