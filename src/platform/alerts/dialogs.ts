import { presentAlert, type AlertButton, type AlertOptions } from './alert';
import { shortenName, type DialogOrigin } from './dialogOrigin';
import { createSameUserCheck, invalidateDialogs } from './dialogValidity';
import { SESSION_ENDED_MESSAGE } from './sessionEndedMessage';

interface DialogAnswers {
  yes?: string;
  no: string;
  /** Set this if "yes" deletes something. */
  isDestructive?: boolean;
  /** Highlights the "no" button. Use it if a wrong "yes" could cost money. */
  preferNo?: boolean;
}

/** Asks the user yes or no. Also returns false if the user closes the dialog or has left the page. */
export const showConfirm = async (...question: Parameters<typeof showYesNoDialog>): Promise<boolean> =>
  (await showYesNoDialog(...question)) === true;

/** Origin ids of the questions that the user hasn't answered yet. */
const openDialogOrigins: string[] = [];

/**
 * Asks the user yes or no. Returns undefined if the user closes the dialog or has left the page. Use it instead of
 * `showConfirm` if "no" does something, too.
 */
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
        isStillRelevant: origin.isPageVisible,
        onDismiss: () => resolve(undefined),
      },
    ),
  );
  openDialogOrigins.splice(openDialogOrigins.indexOf(origin.id), 1);
  return answer;
}

/** Puts the name of the action in front of the message, unless it is obvious which action is meant. */
function messageFor({ actionName, id, isLatestAction }: DialogOrigin, message: string): string {
  const isObvious = isLatestAction() && openDialogOrigins.every((each) => each === id);
  if (!actionName || isObvious || message === SESSION_ENDED_MESSAGE) return message;
  const name = shortenName(actionName);
  if (message.includes(actionName) || message.includes(name)) return message;
  return message ? `${name}\n${message}` : name;
}

type Button = Omit<AlertButton, 'style'>;

/**
 * Tells the user the outcome of an action. Older dialogs of the same origin become obsolete.
 *
 * The buttons have no `style`: a "cancel" button would turn the message into a question, which is dropped when the user
 * leaves the page.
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
 * Tells the user the outcome of an action, and resolves when they have read it. Closing the alert has the same effect
 * as its last button.
 *
 * Also resolves if another user signs in first. The phone then keeps the result, so that the first user is told later
 * (see `markRead`).
 */
export const showAlertAndWait = (
  origin: DialogOrigin,
  title: string,
  message: string,
  buttons: Button[] = [{ text: '好的' }],
): Promise<void> =>
  new Promise((resolve) => {
    const isSameUser = createSameUserCheck();
    const closingButtons = buttons.map(({ onPress, ...button }) => ({
      ...button,
      onPress: () => {
        resolve();
        onPress?.();
      },
    }));
    showAlert(origin, title, message, closingButtons, {
      cancelable: true,
      onDismiss: () => (isSameUser() ? closingButtons.at(-1)?.onPress() : resolve()),
    });
  });
