import { presentAlert, type AlertButton, type AlertOptions } from './alert';
import { shortenName, type DialogOrigin } from './dialogOrigin';
import { createSameUserCheck, invalidateDialogs } from './dialogValidity';
import { SESSION_ENDED_MESSAGE } from './sessionEndedMessage';

interface DialogAnswers {
  yes?: string;
  no: string;
  /** Yes takes something away. */
  isDestructive?: boolean;
  /** Yes may be a mistake that costs money: no is the answer that stands out. */
  preferNo?: boolean;
}

/**
 * An alert that is waited for, about what people have begun. True when it was answered with yes, false when it was closed
 * or went with its page. Whoever has left the page of that press isn't asked.
 */
export const showConfirm = async (...question: Parameters<typeof showYesNoDialog>): Promise<boolean> =>
  (await showYesNoDialog(...question)) === true;

/** The matters of the questions that stand. */
const openDialogOrigins: string[] = [];

/** The same where "no" does something, too: undefined when it was closed or went with its page. */
export async function showYesNoDialog(
  origin: DialogOrigin,
  title: string,
  message: string,
  { yes = '确定', no, isDestructive, preferNo }: DialogAnswers,
): Promise<boolean | undefined> {
  if (!origin.isPageVisible()) return undefined;
  const text = messageFor(origin, message);
  openDialogOrigins.push(origin.id);
  const answer = await new Promise<boolean | undefined>((resolve) =>
    presentAlert(
      title,
      text,
      [
        { text: no, style: 'cancel', isPreferred: preferNo, onPress: () => resolve(false) },
        { text: yes, style: isDestructive ? 'destructive' : 'default', onPress: () => resolve(true) },
      ],
      {
        cancelable: true,
        originId: origin.id,
        isStillAsked: origin.isPageVisible,
        onDismiss: () => resolve(undefined),
      },
    ),
  );
  openDialogOrigins.splice(openDialogOrigins.indexOf(origin.id), 1);
  return answer;
}

/** Says first which matter it means, unless people can mean no other. */
function messageFor({ actionName, id, isLatestAction }: DialogOrigin, message: string): string {
  const isMeant = isLatestAction() && openDialogOrigins.every((each) => each === id);
  if (!actionName || isMeant || message === SESSION_ENDED_MESSAGE) return message;
  const name = shortenName(actionName);
  if (message.includes(actionName) || message.includes(name)) return message;
  return message ? `${name}\n${message}` : name;
}

type Button = Omit<AlertButton, 'style'>;

/**
 * Tells what became of a matter: the last word about it, after which nothing that was asked or told of it before holds any
 * more. None of its buttons has a style, since "cancel" makes a question of an alert.
 */
export function showAlert(
  origin: DialogOrigin,
  title: string,
  message: string,
  buttons?: Button[],
  options?: Pick<AlertOptions, 'cancelable' | 'onDismiss'>,
): void {
  invalidateDialogs(origin.id);
  presentAlert(title, messageFor(origin, message), buttons, { originId: origin.id, ...options });
}

/**
 * The same, over once people have read it: whoever closes the app before must be told again. So must they if another
 * person signs in before, with whom it goes: `markRead` sees to that. Closing it is as good as the last button.
 */
export const showAlertAndWait = (
  origin: DialogOrigin,
  title: string,
  message: string,
  buttons: Button[] = [{ text: '好的' }],
): Promise<void> =>
  new Promise((resolve) => {
    const isForThem = createSameUserCheck();
    const read = buttons.map(({ onPress, ...button }) => ({
      ...button,
      onPress: () => {
        resolve();
        onPress?.();
      },
    }));
    showAlert(origin, title, message, read, {
      cancelable: true,
      onDismiss: () => (isForThem() ? read.at(-1)?.onPress() : resolve()),
    });
  });
