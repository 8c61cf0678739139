import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { readRows, type Id } from '../../api/core/fields';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';

interface AnyCard {
  id: Id;
  bankName: string;
  isDefault: boolean;
}

/** Where the platform keeps the cards of one role. */
export interface CardKeeper<Card extends AnyCard> {
  list: () => Promise<ApiResult<Rows<Card>>>;
  remove: (id: Id) => Promise<ApiResult>;
  makeDefault: (id: Id) => Promise<ApiResult>;
  /** Asked before a card is taken away. */
  question: { title: string; text: (bankName: string) => string; yes: string };
}

export const isSameCard = (one: AnyCard) => (other: AnyCard) => String(one.id) === String(other.id);

/** Somebody's bank cards, and what can be done with them: one thing at a time for all of them. */
export function useCards<Card extends AnyCard>({ list, remove, makeDefault, question }: CardKeeper<Card>) {
  const cards = useScreenData(list);
  const { busy, run } = useOneAtATime();

  /** When no answer comes, the platform's list tells whether it was done. It is seen at once, also when that is late. */
  const carryOut = async (
    sent: Promise<ApiResult>,
    isDone: (list: Card[]) => boolean,
    next: (card: Card) => Card[],
    failure: string,
  ) => {
    const { success, message, unanswered } = await sent;
    const found = unanswered ? await list() : undefined;
    if (success || (found?.success === true && isDone(readRows(found.data?.list)))) {
      cards.change((data) => ({ ...data, list: readRows(data?.list).flatMap(next) }));
    } else showAlert('提示', message || failure);
    await cards.reload();
  };

  return {
    data: cards,
    list: readRows(cards.data?.list),
    busy,
    remove: (card: Card) =>
      run(async (pressed) => {
        const sure = { yes: question.yes, no: '取消', danger: true };
        if (!(await ask(pressed, question.title, question.text(card.bankName), sure))) return;
        const isGone = (left: Card[]) => !left.some(isSameCard(card));
        await carryOut(remove(card.id), isGone, (each) => (isSameCard(card)(each) ? [] : [each]), '删除失败');
      }),
    makeDefault: (card: Card) =>
      run(() =>
        carryOut(
          makeDefault(card.id),
          (now) => Boolean(now.find(isSameCard(card))?.isDefault),
          (each) => [{ ...each, isDefault: isSameCard(card)(each) }],
          '设置失败',
        ),
      ),
  };
}
