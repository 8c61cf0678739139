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

/** Where the platform keeps the cards of one role. */
export interface CardKeeper<Card extends AnyCard> {
  list: () => Promise<ApiResult<Rows<Card>>>;
  remove: (id: Id) => Promise<ApiResult>;
  makeDefault: (id: Id) => Promise<ApiResult>;
  /** Asked before a card is taken away. */
  question: { title: string; text: (bank: string) => string; yes: string };
}

export const isSameCard = (one: AnyCard) => (other: AnyCard) => String(one.id) === String(other.id);

/** There is only one of them. */
const DEFAULT = 'default';

/** "山城银行的", or nothing where the platform doesn't name the bank. */
const bankOf = ({ bankName }: AnyCard) => readText(bankName) && `${readText(bankName)}的`;
const calledOf = (card: AnyCard) => `${bankOf(card)}银行卡`;

/** Somebody's bank cards, and what can be done with them: one thing at a time for each of them. */
export function useCards<Card extends AnyCard>({ list, remove, makeDefault, question }: CardKeeper<Card>) {
  const cards = useScreenData<Rows<Card>>(list, { whenEmpty: { list: [] }, whenRefused: { list: [] } });
  const { isBusy, run } = useOneAtATime();

  /** When no answer comes, the platform's list tells whether it was done. It is seen at once, also when that is late. */
  const carryOut = async (
    origin: DialogOrigin,
    sent: Promise<ApiResult>,
    isDone: (list: Card[]) => boolean,
    next: (card: Card) => Card[],
    failure: string,
  ) => {
    const { success, message, outcomeUnknown } = await sent;
    const found = outcomeUnknown ? await list() : undefined;
    if (success || (found?.success === true && isDone(readRows(found.data?.list)))) {
      cards.setData((data) => ({ ...data, list: readRows(data?.list).flatMap(next) }));
    } else showAlert(origin, '提示', message || failure);
    await cards.reload();
  };

  return {
    data: cards,
    list: readRows(cards.data?.list),
    /** Something is done with this card, or another one is about to be the default. */
    isBusy: ({ id }: Card) => isBusy(id) || isBusy(DEFAULT),
    remove: (card: Card) =>
      run(card.id, async (dialogOrigin) => {
        const origin = { ...dialogOrigin, actionName: calledOf(card) };
        const sure = { yes: question.yes, no: '取消', isDestructive: true };
        if (!(await showConfirm(origin, question.title, question.text(bankOf(card)), sure))) return;
        const isGone = (left: Card[]) => !left.some(isSameCard(card));
        await carryOut(origin, remove(card.id), isGone, (each) => (isSameCard(card)(each) ? [] : [each]), '删除失败');
      }),
    makeDefault: (card: Card) =>
      run(DEFAULT, (origin) =>
        carryOut(
          { ...origin, actionName: calledOf(card) },
          makeDefault(card.id),
          (now) => readFlag(now.find(isSameCard(card))?.isDefault),
          (each) => [{ ...each, isDefault: isSameCard(card)(each) }],
          '设置失败',
        ),
      ),
  };
}
