import { createStore } from 'zustand/vanilla';

import { defaultIfNotFound, REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { readRows, type Id } from '../../api/core/fields';
import {
  addMerchantMallCart,
  getMerchantMallCart,
  removeMerchantMallCartItem,
  updateMerchantMallCartItem,
} from '../../api/mall/merchantMall';
import { createSameUserCheck } from '../../platform/alerts/dialogValidity';
import { createSerialQueue } from '../../services/exactlyOnce/createSerialQueue';
import { pollUntil } from '../../services/exactlyOnce/pollUntil';
import {
  countPieces,
  isSameGoods,
  parseWholeNumber,
  readCartRow,
  type TerminalCartItem,
} from '../../services/mall/terminalGoods';

type GoodsToAdd = Pick<TerminalCartItem, 'id' | 'name' | 'image' | 'price' | 'skuId' | 'specLabel'>;

interface CartState {
  cartItems: TerminalCartItem[];
  merchantId?: Id;
  /** Whether the server has sent the contents of the cart. */
  isLoaded: boolean;
  /** The error message, if the cart couldn't be loaded. */
  failure?: string;
}

const SUCCESS: ApiResult = { success: true };
/**
 * The result if another user has signed in meanwhile. `requiresLogin` makes sure that this user sees no error message.
 */
const USER_HAS_CHANGED: ApiResult = { success: false, requiresLogin: true };
const INVALID_GOODS: ApiResult = { success: false, message: '商品信息有误，请刷新后重试' };

/**
 * The server may need this long until its cart shows a change. `useReloadAfterChange` waits a little longer before it
 * loads the cart again.
 */
const SERVER_DELAY_MS = 1400;

/**
 * The cart of one merchant in the materials mall. The server stores it, so that all devices show the same cart.
 *
 * Changes are shown at once, and sent one after the other. Items that are added before the merchant is known are kept
 * here and sent later.
 */
export class TerminalCart {
  readonly store = createStore<CartState>(() => ({ cartItems: [], isLoaded: false }));
  /** The lines as the server has sent or confirmed them. */
  private serverLines: TerminalCartItem[] = [];
  /** Lines that were added before the merchant was known. The server doesn't have them yet. */
  private unsentLines: TerminalCartItem[] = [];
  /** Id of the line in `unsentLines` for which a request is running. */
  private sendingLineId?: string;
  /** Quantities that the user has chosen and the server hasn't confirmed yet, by line id. */
  private readonly pendingChanges = new Map<string, { quantity: number }>();
  /**
   * Quantities that the server has just confirmed, by line id. For a moment, the server may still send the old
   * quantities.
   */
  private readonly confirmedChanges = new Map<string, { quantity: number; at: number }>();
  /**
   * An addition whose response was lost. `before` is the number of pieces of this product that the server's cart had
   * before the addition.
   */
  private unconfirmedAddition?: { line: TerminalCartItem; before: number; sentAt: number };
  private readonly runInOrder = createSerialQueue();
  private failureCount = 0;
  private lastLoadAt = 0;

  readonly getLastLoadTime = () => this.lastLoadAt;

  readonly setMerchantId = (merchantId: Id): void => {
    if (merchantId === this.store.getState().merchantId) return;
    this.serverLines = [];
    this.unconfirmedAddition = undefined;
    this.updateState({ merchantId, isLoaded: false });
  };

  /**
   * Waits until all earlier changes are sent, then loads the cart. Also sends the lines that were added before the
   * merchant was known.
   */
  readonly loadCartFromApi = (merchantId = this.store.getState().merchantId): Promise<ApiResult> =>
    this.runForCurrentUser(async (isSameUser) => {
      if (!merchantId) return SUCCESS;
      const loaded = await this.load(merchantId);
      if (loaded.success)
        for (const line of this.unsentLines) if (isSameUser()) await this.sendUnsentLine(merchantId, line);
      return loaded;
    });

  readonly addToCart = (goods: GoodsToAdd, quantity = 1): Promise<ApiResult> => {
    const { merchantId } = this.store.getState();
    if (merchantId)
      return this.runForCurrentUser(() => this.sendAddition(merchantId, { ...goods, productId: goods.id, quantity }));
    const line = { ...goods, productId: goods.id, quantity };
    const same = this.unsentLines.find((each) => isSameGoods(each, line));
    if (same) this.unsentLines = this.unsentLines.map((each) => (each === same ? addQuantity(same, quantity) : each));
    else
      this.unsentLines = [
        ...this.unsentLines,
        { ...line, id: `${goods.id}-${goods.specLabel || Date.now()}-${Date.now()}` },
      ];
    this.updateState();
    return Promise.resolve(SUCCESS);
  };

  /** If the user changes a quantity several times quickly, only the last one is sent. */
  readonly updateQuantity = (id: string, quantity: number): Promise<ApiResult> => {
    const { merchantId } = this.store.getState();
    const line = this.serverLines.find((each) => each.id === id);
    if (!line || !merchantId) {
      this.unsentLines = this.unsentLines.flatMap((each) =>
        each.id !== id ? each : quantity > 0 ? { ...each, quantity } : [],
      );
      this.updateState();
      // The line is being sent with its old quantity. Loading the cart afterwards sends the difference.
      return this.sendingLineId === id ? this.loadCartFromApi() : Promise.resolve(SUCCESS);
    }
    const change = { quantity };
    this.pendingChanges.set(id, change);
    this.updateState();
    return this.runForCurrentUser(async () => {
      if (this.pendingChanges.get(id) !== change) return SUCCESS;
      const row = line.cartItemId ?? id;
      const response = await (quantity > 0
        ? updateMerchantMallCartItem(row, merchantId, quantity)
        : removeMerchantMallCartItem(row, merchantId));
      if (response.success) this.recordConfirmed(id, quantity);
      const isApplied = () =>
        (this.serverLines.find((each) => each.id === id)?.quantity ?? 0) === Math.max(0, quantity);
      const loaded = await this.loadAfter(response, merchantId, isApplied);
      if (this.pendingChanges.get(id) === change) this.pendingChanges.delete(id);
      this.updateState();
      return this.countFailure(response.success || (loaded.success && isApplied()) ? SUCCESS : response);
    });
  };

  readonly removeFromCart = (id: string): Promise<ApiResult> => this.updateQuantity(id, 0);

  /** Removes only the lines that aren't on the server yet. Use `removeAllItems` to empty the whole cart. */
  readonly clearCart = (): void => {
    this.unsentLines = [];
    this.updateState();
  };

  /** Removes all lines, also on the server. The cart is then empty on all devices. */
  readonly removeAllItems = (): Promise<ApiResult> => {
    this.clearCart();
    const { merchantId } = this.store.getState();
    if (!merchantId) return Promise.resolve(SUCCESS);
    const removal = { quantity: 0 };
    for (const { id } of this.serverLines) this.pendingChanges.set(id, removal);
    this.updateState();
    return this.runForCurrentUser(async (isSameUser) => {
      let refusal = SUCCESS;
      for (const { id, cartItemId } of this.serverLines) {
        if (!isSameUser()) return USER_HAS_CHANGED;
        const response = await removeMerchantMallCartItem(cartItemId ?? id, merchantId);
        if (response.success) this.recordConfirmed(id, 0);
        else refusal = response;
      }
      const isEmpty = () => this.serverLines.length === 0;
      const loaded = await this.loadAfter(refusal, merchantId, isEmpty);
      for (const [id, change] of this.pendingChanges) if (change === removal) this.pendingChanges.delete(id);
      this.updateState();
      return this.countFailure(loaded.success && isEmpty() ? SUCCESS : refusal);
    });
  };

  /**
   * Waits until all earlier changes are sent. Returns false if changing a quantity or removing a line fails meanwhile,
   * or if another user signs in.
   */
  readonly waitForChanges = (): Promise<boolean> => {
    const before = this.failureCount;
    return this.runInOrder(async () => this.failureCount === before);
  };

  /**
   * Calls `work` after all earlier changes. If another user signs in meanwhile, nothing more is sent, and the result is
   * dropped. So `work` must check `isSameUser` between its steps.
   */
  private readonly runForCurrentUser = (
    work: (isSameUser: () => boolean) => Promise<ApiResult>,
  ): Promise<ApiResult> => {
    const isSameUser = createSameUserCheck();
    return this.runInOrder(async () => {
      const response = isSameUser() && (await work(isSameUser));
      return response && isSameUser() ? response : this.countFailure(USER_HAS_CHANGED);
    });
  };

  /** Stores a quantity that the server has confirmed. It stays valid even if the cart can't be loaded afterwards. */
  private recordConfirmed(id: string, quantity: number): void {
    this.confirmedChanges.set(id, { quantity, at: Date.now() });
    this.setLineQuantity(id, quantity);
  }

  private setLineQuantity(id: string, quantity: number): void {
    this.serverLines = this.serverLines.flatMap((line) =>
      line.id !== id ? line : quantity > 0 ? { ...line, quantity } : [],
    );
  }

  private countFailure(response: ApiResult): ApiResult {
    if (!response.success) this.failureCount += 1;
    return response;
  }

  /** Sends a line with its current quantity, which may have changed while other lines were being sent. */
  private async sendUnsentLine(merchantId: Id, waiting: TerminalCartItem): Promise<void> {
    const line = this.unsentLines.find((each) => isSameLine(each, waiting));
    if (!line) return;
    this.sendingLineId = line.id;
    await this.sendAddition(merchantId, line);
    this.sendingLineId = undefined;
  }

  private async sendAddition(merchantId: Id, line: TerminalCartItem): Promise<ApiResult> {
    const goodsId = parseWholeNumber(line.productId);
    if (goodsId === undefined) return INVALID_GOODS;
    const { unconfirmedAddition } = this;
    // Load the cart first, to know the quantity before the addition. If the response is lost, only a comparison with
    // this quantity shows whether the addition has arrived.
    if (unconfirmedAddition || !this.store.getState().isLoaded) {
      const loaded = await this.loadUntil(() => !this.unconfirmedAddition, merchantId);
      if (!loaded.success) return loaded;
    }
    const before = this.countPiecesOf(line);
    // The user may add the product again after a response was lost. The first addition may have arrived, so send only
    // the missing pieces.
    const arrivedCount =
      unconfirmedAddition && isSameGoods(unconfirmedAddition.line, line)
        ? Math.max(0, before - unconfirmedAddition.before)
        : 0;
    const missing = line.quantity - arrivedCount;
    if (missing <= 0) return SUCCESS;
    const response = await addMerchantMallCart(merchantId, goodsId, missing, line.skuId, line.specLabel);
    // The server adds the pieces to an existing row, so the confirmed quantity of that row is outdated.
    for (const { id } of this.serverLines.filter((each) => isSameGoods(each, line))) this.confirmedChanges.delete(id);
    const sent = { ...line, quantity: missing };
    if (response.outcomeUnknown) this.unconfirmedAddition = { line: sent, before, sentAt: Date.now() };
    const isInCart = () => this.countPiecesOf(line) > before;
    await this.loadAfter(response, merchantId, isInCart);
    if (response.success) this.removeSentPieces(sent);
    this.updateState();
    return response.success || (response.outcomeUnknown && isInCart()) ? SUCCESS : response;
  }

  private countPiecesOf = (goods: Omit<TerminalCartItem, 'id'>) =>
    countPieces(this.serverLines.filter((each) => isSameGoods(each, goods)));

  /**
   * Loads the cart until it shows a change, at most twice. If the server has rejected the change, loads the cart only
   * once.
   */
  private readonly loadAfter = ({ success, outcomeUnknown }: ApiResult, merchantId: Id, isShown: () => boolean) =>
    this.loadUntil(() => !(success || outcomeUnknown) || isShown(), merchantId);

  /** Loads the cart, and once more after a delay if the change isn't visible yet. */
  private readonly loadUntil = (isShown: () => boolean, merchantId: Id): Promise<ApiResult> =>
    pollUntil(
      () => this.load(merchantId),
      ({ success }) => !success || isShown(),
      [0, SERVER_DELAY_MS],
    );

  /** Loads the cart. If the request fails, the lines stay as they were. */
  private async load(merchantId: Id): Promise<ApiResult> {
    this.lastLoadAt = Date.now();
    const response = await getMerchantMallCart(merchantId);
    // For an empty cart, the server may respond that there is no data. This counts as an empty list, unless the cart
    // had items before.
    const { success, data, message } = this.serverLines.length > 0 ? response : defaultIfNotFound(response, []);
    const hasLoaded = success && Array.isArray(data);
    if (hasLoaded) {
      this.serverLines = readRows(data).map(readCartRow);
      for (const [id, { quantity, at }] of this.confirmedChanges)
        if (this.lastLoadAt - at < SERVER_DELAY_MS) this.setLineQuantity(id, quantity);
        else this.confirmedChanges.delete(id);
      this.checkUnconfirmedAddition();
    }
    this.updateState(
      hasLoaded ? { isLoaded: true, failure: undefined } : { failure: message || REQUEST_FAILED_MESSAGE },
    );
    return { success: hasLoaded, message };
  }

  /**
   * Checks whether an addition without a response has arrived. Right after sending, a missing item proves nothing,
   * since the cart may show it later.
   */
  private checkUnconfirmedAddition(): void {
    const { unconfirmedAddition } = this;
    if (!unconfirmedAddition) return;
    const hasArrived = this.countPiecesOf(unconfirmedAddition.line) > unconfirmedAddition.before;
    if (hasArrived) this.removeSentPieces(unconfirmedAddition.line);
    if (hasArrived || this.lastLoadAt - unconfirmedAddition.sentAt >= SERVER_DELAY_MS)
      this.unconfirmedAddition = undefined;
  }

  /**
   * Called when pieces have arrived on the server: removes them from `unsentLines`. Pieces that the user has added
   * meanwhile stay.
   */
  private removeSentPieces(sent: TerminalCartItem): void {
    this.unsentLines = this.unsentLines.flatMap((each) => {
      if (!isSameLine(each, sent)) return each;
      return each.quantity > sent.quantity ? addQuantity(each, -sent.quantity) : [];
    });
  }

  private updateState(changes: Partial<CartState> = {}): void {
    const lines = this.serverLines.flatMap((line) => {
      const quantity = this.pendingChanges.get(line.id)?.quantity ?? line.quantity;
      return quantity > 0 ? { ...line, quantity } : [];
    });
    this.store.setState({ ...changes, cartItems: [...lines, ...this.unsentLines] });
  }
}

/**
 * Whether two items are the same line of the cart, not only the same product. While a line waits to be sent, the user
 * may add its product again, and this addition is sent separately.
 */
const isSameLine = (one: TerminalCartItem, other: TerminalCartItem) => one.id === other.id && isSameGoods(one, other);

const addQuantity = (line: TerminalCartItem, quantity: number) => ({ ...line, quantity: line.quantity + quantity });
