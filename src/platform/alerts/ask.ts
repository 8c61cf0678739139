import { showAlert, type AlertButton } from './alert';
import { rememberPerson, withdrawQuestions } from './page';

interface Choices {
  yes?: string;
  /** Left out when there is nothing to choose. */
  no?: string;
  /** Yes takes something away. */
  danger?: boolean;
  /** Yes may be a mistake that costs money: no is the answer that stands out. */
  doubtful?: boolean;
}

/** An alert that is waited for. True when it was answered with yes, false when it was closed or went with its page. */
export const ask = async (...question: Parameters<typeof decide>): Promise<boolean> =>
  (await decide(...question)) === true;

/** The same where "no" does something, too: undefined when it was closed or went with its page. */
export const decide = (
  title: string,
  message: string,
  { yes = '确定', no, danger, doubtful }: Choices = {},
): Promise<boolean | undefined> =>
  new Promise((resolve) => {
    const answer = (text: string, value: boolean) => ({ text, onPress: () => resolve(value) });
    showAlert(
      title,
      message,
      [
        ...(no ? [{ ...answer(no, false), style: 'cancel' as const, isPreferred: doubtful }] : []),
        { ...answer(yes, true), style: danger ? 'destructive' : 'default' },
      ],
      {
        cancelable: true,
        onDismiss: () => resolve(undefined),
      },
    );
  });

/**
 * Tells how something has ended, in the place of any question that still stands, and is over once people have read it:
 * whoever closes the app before must be told again. So must they if another person signs in before, with whom it goes:
 * `markRead` sees to that. Closing it is as good as the last button. None of its buttons has a style, since "cancel" makes
 * a question of an alert, which the next one told would take away unread. `about` names what has ended, so that this is the
 * last word: no earlier alert about it comes back.
 */
export const tellAndWait = (
  title: string,
  message: string,
  buttons: Omit<AlertButton, 'style'>[] = [{ text: '好的' }],
  about?: string,
): Promise<void> =>
  new Promise((resolve) => {
    withdrawQuestions(about);
    const isForThem = rememberPerson();
    const read = buttons.map(({ onPress, ...button }) => ({
      ...button,
      onPress: () => {
        resolve();
        onPress?.();
      },
    }));
    showAlert(title, message, read, {
      cancelable: true,
      onDismiss: () => (isForThem() ? read.at(-1)?.onPress() : resolve()),
    });
  });
