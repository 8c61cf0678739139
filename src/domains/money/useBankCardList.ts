import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { readFlag, readRows, readText, type Flag, type Id } from '../../api/core/fields';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';

interface AnyCard {
  id: Id;
  bankName: string;
  isDefault: Flag;
}

/** The requests for the bank cards of one role, such as merchants. */
export interface BankCardApi<Card extends AnyCard> {
  list: () => Promise<ApiResult<Rows<Card>>>;
  remove: (id: Id) => Promise<ApiResult>;
  makeDefault: (id: Id) => Promise<ApiResult>;
  /**
   * Text of the dialog before a card is deleted. `text` gets the bank's name followed by 的, such as "山城银行的" (of this
   * bank), or an empty text if the name is unknown.
   */
  removeConfirmation: { title: string; text: (bank: string) => string; yes: string };
}

export const isSameCardAs = (card: AnyCard) => (other: AnyCard) => String(card.id) === String(other.id);

/** All cards share this key, because only one of them can become the default at a time. */
const MAKE_DEFAULT_KEY = 'default';

/** Returns a text such as "山城银行的" (of this bank), or an empty text if the server doesn't name the bank. */
const getBankPrefix = ({ bankName }: AnyCard) => readText(bankName) && `${readText(bankName)}的`;
const describeCard = (card: AnyCard) => `${getBankPrefix(card)}银行卡`;

/**
 * Loads the user's bank cards, removes them, and sets the default one. Further presses on a card are ignored until its
 * change has ended.
 */
export function useBankCardList<Card extends AnyCard>({
  list,
  remove,
  makeDefault,
  removeConfirmation,
}: BankCardApi<Card>) {
  const cards = useScreenData<Rows<Card>>(list, { whenEmpty: { list: [] }, whenRefused: { list: [] } });
  const { isBusy, run } = useOneAtATime();

  /**
   * Updates the cards on the screen at once after a successful change, because loading the list again can take long or
   * fail. If no response arrives, first loads the server's list to see whether the change was done.
   */
  const updateAfterResponse = async (
    origin: DialogOrigin,
    request: Promise<ApiResult>,
    isDone: (list: Card[]) => boolean,
    updateCard: (card: Card) => Card[],
    failure: string,
  ) => {
    const { success, message, outcomeUnknown } = await request;
    const listResponse = outcomeUnknown ? await list() : undefined;
    if (success || (listResponse?.success === true && isDone(readRows(listResponse.data?.list)))) {
      cards.setData((data) => ({ ...data, list: readRows(data?.list).flatMap(updateCard) }));
    } else showAlert(origin, '提示', message || failure);
    await cards.reload();
  };

  return {
    screenData: cards,
    list: readRows(cards.data?.list),
    /** Whether this card is being removed, or the default card is being changed. */
    isBusy: ({ id }: Card) => isBusy(id) || isBusy(MAKE_DEFAULT_KEY),
    remove: (card: Card) =>
      run(card.id, async (dialogOrigin) => {
        const origin = { ...dialogOrigin, actionName: describeCard(card) };
        const options = { yes: removeConfirmation.yes, no: '取消', isDestructive: true };
        if (
          !(await showConfirm(origin, removeConfirmation.title, removeConfirmation.text(getBankPrefix(card)), options))
        )
          return;
        const isGone = (left: Card[]) => !left.some(isSameCardAs(card));
        await updateAfterResponse(
          origin,
          remove(card.id),
          isGone,
          (each) => (isSameCardAs(card)(each) ? [] : [each]),
          '删除失败',
        );
      }),
    makeDefault: (card: Card) =>
      run(MAKE_DEFAULT_KEY, (origin) =>
        updateAfterResponse(
          { ...origin, actionName: describeCard(card) },
          makeDefault(card.id),
          (now) => readFlag(now.find(isSameCardAs(card))?.isDefault),
          (each) => [{ ...each, isDefault: isSameCardAs(card)(each) }],
          '设置失败',
        ),
      ),
  };
}
