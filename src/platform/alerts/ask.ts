import { showAlert, type AlertButton, type AlertOptions } from './alert';
import { inBrief, type Matter } from './matter';
import { endMatter, rememberPerson } from './page';
import { SESSION_ENDED } from './sessionEnded';

interface Choices {
  yes?: string;
  no: string;
  /** Yes takes something away. */
  danger?: boolean;
  /** Yes may be a mistake that costs money: no is the answer that stands out. */
  doubtful?: boolean;
}

/**
 * An alert that is waited for, about what people have begun. True when it was answered with yes, false when it was closed
 * or went with its page. Whoever has left the page of that press isn't asked.
 */
export const ask = async (...question: Parameters<typeof decide>): Promise<boolean> =>
  (await decide(...question)) === true;

/** The matters of the questions that stand. */
const asked: string[] = [];

/** The same where "no" does something, too: undefined when it was closed or went with its page. */
export async function decide(
  matter: Matter,
  title: string,
  message: string,
  { yes = '确定', no, danger, doubtful }: Choices,
): Promise<boolean | undefined> {
  if (!matter.isFocused()) return undefined;
  const text = wordsOf(matter, message);
  asked.push(matter.about);
  const answer = await new Promise<boolean | undefined>((resolve) =>
    showAlert(
      title,
      text,
      [
        { text: no, style: 'cancel', isPreferred: doubtful, onPress: () => resolve(false) },
        { text: yes, style: danger ? 'destructive' : 'default', onPress: () => resolve(true) },
      ],
      { cancelable: true, about: matter.about, isAsked: matter.isFocused, onDismiss: () => resolve(undefined) },
    ),
  );
  asked.splice(asked.indexOf(matter.about), 1);
  return answer;
}

/** Says first which matter it means, unless people can mean no other. */
function wordsOf({ called, about, isAtHand }: Matter, message: string): string {
  const isMeant = isAtHand() && asked.every((each) => each === about);
  if (!called || isMeant || message === SESSION_ENDED) return message;
  const name = inBrief(called);
  if (message.includes(called) || message.includes(name)) return message;
  return message ? `${name}\n${message}` : name;
}

type Button = Omit<AlertButton, 'style'>;

/**
 * Tells what became of a matter: the last word about it, after which nothing that was asked or told of it before holds any
 * more. None of its buttons has a style, since "cancel" makes a question of an alert.
 */
export function tell(
  matter: Matter,
  title: string,
  message: string,
  buttons?: Button[],
  options?: Pick<AlertOptions, 'cancelable' | 'onDismiss'>,
): void {
  endMatter(matter.about);
  showAlert(title, wordsOf(matter, message), buttons, { about: matter.about, ...options });
}

/**
 * The same, over once people have read it: whoever closes the app before must be told again. So must they if another
 * person signs in before, with whom it goes: `markRead` sees to that. Closing it is as good as the last button.
 */
export const tellAndWait = (
  matter: Matter,
  title: string,
  message: string,
  buttons: Button[] = [{ text: '好的' }],
): Promise<void> =>
  new Promise((resolve) => {
    const isForThem = rememberPerson();
    const read = buttons.map(({ onPress, ...button }) => ({
      ...button,
      onPress: () => {
        resolve();
        onPress?.();
      },
    }));
    tell(matter, title, message, read, {
      cancelable: true,
      onDismiss: () => (isForThem() ? read.at(-1)?.onPress() : resolve()),
    });
  });
