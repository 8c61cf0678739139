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

type CartGoods = Pick<TerminalCartItem, 'id' | 'name' | 'image' | 'price' | 'skuId' | 'specLabel'>;

interface Shown {
  cartItems: TerminalCartItem[];
  merchantId?: Id;
  /** The mall has told what is in the cart. */
  isLoaded: boolean;
  /** Why the newest answer is missing. */
  failure?: string;
}

const DONE: ApiResult = { success: true };
/** Somebody else has signed in, and is told nothing. */
const NOT_THEIRS: ApiResult = { success: false, requiresLogin: true };
const UNKNOWN_GOODS: ApiResult = { success: false, message: '商品信息有误，请刷新后重试' };

/** The mall may show a change only so much later than it has taken it. Screens ask once more a little after that. */
const SHOWN_AFTER_MS = 1400;

/**
 * One merchant's cart. The mall keeps it, so that every phone shows the same; until it is known whose it is, the lines
 * wait here. A change shows at once, and is sent after the one before.
 */
export class TerminalCart {
  readonly shown = createStore<Shown>(() => ({ cartItems: [], isLoaded: false }));
  /** As the mall last told them. */
  private lines: TerminalCartItem[] = [];
  /** Added before the merchant was known. */
  private waiting: TerminalCartItem[] = [];
  /** Which of them is on its way. */
  private sending?: string;
  /** What people have asked for and the mall has yet to confirm, by the line. */
  private readonly wanted = new Map<string, { quantity: number }>();
  /** What it has confirmed a moment ago, and may not show yet. */
  private readonly confirmed = new Map<string, { quantity: number; at: number }>();
  /** Sent, and nobody knows yet whether the mall has taken it, which then had so many pieces of it. */
  private unheard?: { line: TerminalCartItem; before: number; sentAt: number };
  private readonly inTurn = createSerialQueue();
  private refusals = 0;
  /** When the mall was last asked what is in it. */
  private askedAt = 0;

  readonly wasAskedAt = () => this.askedAt;

  readonly setMerchantId = (merchantId: Id): void => {
    if (merchantId === this.shown.getState().merchantId) return;
    this.lines = [];
    this.unheard = undefined;
    this.show({ merchantId, isLoaded: false });
  };

  /** Ends when every change before has been sent, and the cart is as the mall tells it. */
  readonly loadCartFromApi = (merchantId = this.shown.getState().merchantId): Promise<ApiResult> =>
    this.inOwnTurn(async (isTheirs) => {
      if (!merchantId) return DONE;
      const loaded = await this.load(merchantId);
      if (loaded.success) for (const line of this.waiting) if (isTheirs()) await this.sendWaiting(merchantId, line);
      return loaded;
    });

  readonly addToCart = (goods: CartGoods, quantity = 1): Promise<ApiResult> => {
    const { merchantId } = this.shown.getState();
    if (merchantId) return this.inOwnTurn(() => this.send(merchantId, { ...goods, productId: goods.id, quantity }));
    const line = { ...goods, productId: goods.id, quantity };
    const same = this.waiting.find((each) => isSameGoods(each, line));
    if (same) this.waiting = this.waiting.map((each) => (each === same ? more(same, quantity) : each));
    else
      this.waiting = [...this.waiting, { ...line, id: `${goods.id}-${goods.specLabel || Date.now()}-${Date.now()}` }];
    this.show();
    return Promise.resolve(DONE);
  };

  /** The last number asked for counts: what was asked for in between never leaves. */
  readonly updateQuantity = (id: string, quantity: number): Promise<ApiResult> => {
    const { merchantId } = this.shown.getState();
    const line = this.lines.find((each) => each.id === id);
    if (!line || !merchantId) {
      this.waiting = this.waiting.flatMap((each) =>
        each.id !== id ? each : quantity > 0 ? { ...each, quantity } : [],
      );
      this.show();
      // The number that is on its way is the old one: the rest follows it.
      return this.sending === id ? this.loadCartFromApi() : Promise.resolve(DONE);
    }
    const change = { quantity };
    this.wanted.set(id, change);
    this.show();
    return this.inOwnTurn(async () => {
      if (this.wanted.get(id) !== change) return DONE;
      const row = line.cartItemId ?? id;
      const answer = await (quantity > 0
        ? updateMerchantMallCartItem(row, merchantId, quantity)
        : removeMerchantMallCartItem(row, merchantId));
      if (answer.success) this.note(id, quantity);
      const isSo = () => (this.lines.find((each) => each.id === id)?.quantity ?? 0) === Math.max(0, quantity);
      const loaded = await this.loadAfter(answer, merchantId, isSo);
      if (this.wanted.get(id) === change) this.wanted.delete(id);
      this.show();
      return this.ended(answer.success || (loaded.success && isSo()) ? DONE : answer);
    });
  };

  readonly removeFromCart = (id: string): Promise<ApiResult> => this.updateQuantity(id, 0);

  /** Drops the lines that the mall doesn't know of. */
  readonly clearCart = (): void => {
    this.waiting = [];
    this.show();
  };

  /** Takes every line out, also for other phones. */
  readonly emptyCart = (): Promise<ApiResult> => {
    this.clearCart();
    const { merchantId } = this.shown.getState();
    if (!merchantId) return Promise.resolve(DONE);
    const gone = { quantity: 0 };
    for (const { id } of this.lines) this.wanted.set(id, gone);
    this.show();
    return this.inOwnTurn(async (isTheirs) => {
      let refusal = DONE;
      for (const { id, cartItemId } of this.lines) {
        if (!isTheirs()) return NOT_THEIRS;
        const answer = await removeMerchantMallCartItem(cartItemId ?? id, merchantId);
        if (answer.success) this.note(id, 0);
        else refusal = answer;
      }
      const isEmpty = () => this.lines.length === 0;
      const loaded = await this.loadAfter(refusal, merchantId, isEmpty);
      for (const [id, change] of this.wanted) if (change === gone) this.wanted.delete(id);
      this.show();
      return this.ended(loaded.success && isEmpty() ? DONE : refusal);
    });
  };

  /** Once the changes before have been sent: whether all of them were taken. */
  readonly settled = (): Promise<boolean> => {
    const before = this.refusals;
    return this.inTurn(async () => this.refusals === before);
  };

  /**
   * Does what somebody has asked for after what was asked for before. Once another person has taken their place, which
   * `isTheirs` tells between two steps, no more of it leaves, and nobody hears how it ended.
   */
  private readonly inOwnTurn = (work: (isTheirs: () => boolean) => Promise<ApiResult>): Promise<ApiResult> => {
    const isTheirs = createSameUserCheck();
    return this.inTurn(async () => {
      const answer = isTheirs() && (await work(isTheirs));
      return answer && isTheirs() ? answer : this.ended(NOT_THEIRS);
    });
  };

  /** What the mall has taken holds, also when the cart can't be loaded after it. */
  private note(id: string, quantity: number): void {
    this.confirmed.set(id, { quantity, at: Date.now() });
    this.putRight(id, quantity);
  }

  private putRight(id: string, quantity: number): void {
    this.lines = this.lines.flatMap((line) => (line.id !== id ? line : quantity > 0 ? { ...line, quantity } : []));
  }

  private ended(answer: ApiResult): ApiResult {
    if (!answer.success) this.refusals += 1;
    return answer;
  }

  /** As it is by now: the lines before it have taken their time. */
  private async sendWaiting(merchantId: Id, waiting: TerminalCartItem): Promise<void> {
    const line = this.waiting.find((each) => isSameLine(each, waiting));
    if (!line) return;
    this.sending = line.id;
    await this.send(merchantId, line);
    this.sending = undefined;
  }

  private async send(merchantId: Id, line: TerminalCartItem): Promise<ApiResult> {
    const goodsId = parseWholeNumber(line.productId);
    if (goodsId === undefined) return UNKNOWN_GOODS;
    const { unheard } = this;
    // Only by what was there before can anybody tell whether an addition without an answer was taken.
    if (unheard || !this.shown.getState().isLoaded) {
      const loaded = await this.loadUntil(() => !this.unheard, merchantId);
      if (!loaded.success) return loaded;
    }
    const before = this.piecesOf(line);
    // Whoever presses again means what may have arrived the first time.
    const arrived = unheard && isSameGoods(unheard.line, line) ? Math.max(0, before - unheard.before) : 0;
    const missing = line.quantity - arrived;
    if (missing <= 0) return DONE;
    const answer = await addMerchantMallCart(merchantId, goodsId, missing, line.skuId, line.specLabel);
    // The mall adds it to a row that it has.
    for (const { id } of this.lines.filter((each) => isSameGoods(each, line))) this.confirmed.delete(id);
    const sent = { ...line, quantity: missing };
    if (answer.outcomeUnknown) this.unheard = { line: sent, before, sentAt: Date.now() };
    const hasCome = () => this.piecesOf(line) > before;
    await this.loadAfter(answer, merchantId, hasCome);
    if (answer.success) this.takeOff(sent);
    this.show();
    return answer.success || (answer.outcomeUnknown && hasCome()) ? DONE : answer;
  }

  private piecesOf = (goods: Omit<TerminalCartItem, 'id'>) =>
    countPieces(this.lines.filter((each) => isSameGoods(each, goods)));

  /** A refusal has changed nothing that could show later. */
  private readonly loadAfter = ({ success, outcomeUnknown }: ApiResult, merchantId: Id, isShown: () => boolean) =>
    this.loadUntil(() => !(success || outcomeUnknown) || isShown(), merchantId);

  /** Once more where the first answer may be from before a change. */
  private readonly loadUntil = (isShown: () => boolean, merchantId: Id): Promise<ApiResult> =>
    pollUntil(
      () => this.load(merchantId),
      ({ success }) => !success || isShown(),
      [0, SHOWN_AFTER_MS],
    );

  /** What doesn't come leaves the lines as they were. */
  private async load(merchantId: Id): Promise<ApiResult> {
    this.askedAt = Date.now();
    const answer = await getMerchantMallCart(merchantId);
    // The mall may refuse to tell of a cart with nothing in it.
    const { success, data, message } = this.lines.length > 0 ? answer : defaultIfNotFound(answer, []);
    const isThere = success && Array.isArray(data);
    if (isThere) {
      this.lines = readRows(data).map(readCartRow);
      for (const [id, { quantity, at }] of this.confirmed)
        if (this.askedAt - at < SHOWN_AFTER_MS) this.putRight(id, quantity);
        else this.confirmed.delete(id);
      this.hearOfUnheard();
    }
    this.show(isThere ? { isLoaded: true, failure: undefined } : { failure: message || REQUEST_FAILED_MESSAGE });
    return { success: isThere, message };
  }

  /** Whether what was sent without an answer has arrived: soon after it, only a yes is one. */
  private hearOfUnheard(): void {
    const { unheard } = this;
    if (!unheard) return;
    const hasArrived = this.piecesOf(unheard.line) > unheard.before;
    if (hasArrived) this.takeOff(unheard.line);
    if (hasArrived || this.askedAt - unheard.sentAt >= SHOWN_AFTER_MS) this.unheard = undefined;
  }

  /** What has been sent no longer waits. More of it may have been asked for meanwhile. */
  private takeOff(sent: TerminalCartItem): void {
    this.waiting = this.waiting.flatMap((each) => {
      if (!isSameLine(each, sent)) return each;
      return each.quantity > sent.quantity ? more(each, -sent.quantity) : [];
    });
  }

  private show(changes: Partial<Shown> = {}): void {
    const lines = this.lines.flatMap((line) => {
      const quantity = this.wanted.get(line.id)?.quantity ?? line.quantity;
      return quantity > 0 ? { ...line, quantity } : [];
    });
    this.shown.setState({ ...changes, cartItems: [...lines, ...this.waiting] });
  }
}

/** Of the same goods, others may have been put into the cart directly. */
const isSameLine = (one: TerminalCartItem, other: TerminalCartItem) => one.id === other.id && isSameGoods(one, other);

const more = (line: TerminalCartItem, quantity: number) => ({ ...line, quantity: line.quantity + quantity });
