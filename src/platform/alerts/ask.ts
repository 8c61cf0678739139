import { showAlert } from './alert';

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
export const ask = (
  title: string,
  message: string,
  { yes = '确定', no, danger, doubtful }: Choices = {},
): Promise<boolean> =>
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
        onDismiss: () => resolve(false),
      },
    );
  });

/** Tells something, and is over once people have read it. */
export const tellAndWait = async (title: string, message: string): Promise<void> =>
  void (await ask(title, message, { yes: '好的' }));
