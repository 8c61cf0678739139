/*
 * Shows a sheet with the review and a text field for the reply. The form checks the input, and the
 * finished text goes to the parent, which has to store it and to close the sheet by clearing
 * `review`.
 */
import { View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Sheet } from '../../../components/layers/Sheet';
import { useRecordForm } from '../../../hooks/useRecordForm';
import type { ReviewItem } from './reviews';

interface Props {
  /** The review to answer. The sheet is open as long as this is set. */
  review?: ReviewItem;
  /**
   * Receives the text as it is in the form, after the check has passed.
   */
  onSend: (reply: string) => void;
  onClose: () => void;
}

/** Lets the merchant write or change the reply to a review. */
export function ReplySheet({ review, onSend, onClose }: Props) {
  // The form belongs to one review through its id and starts with the existing reply, if any. A
  // reply of spaces alone is refused, because it is trimmed for the check.
  const { field, send } = useRecordForm(
    { kind: 'reply', recordId: review?.id },
    { reply: review?.reply ?? '' },
    { check: ({ reply }) => [[!reply.trim() && '请输入回复内容', 'reply']] },
  );
  // No request is made here: the first function reports success at once, and the second then
  // passes the reply on.
  const answer = () =>
    send(
      (_form, showResult, origin) => showResult({ outcome: 'done' }, origin),
      (_done, { reply }) => onSend(reply),
    );
  return (
    <Sheet
      visible={review !== undefined}
      title="回复评价"
      onClose={onClose}
      footer={
        <ButtonRow>
          <CancelButton />
          <Button label="提交回复" onPress={() => void answer()} />
        </ButtonRow>
      }
    >
      {review && (
        <View>
          <AppText kind="small" color="textSoft">
            订单: {review.orderNumber}
          </AppText>
          <AppText numberOfLines={2}>{review.content}</AppText>
        </View>
      )}
      <TextField multiline numberOfLines={6} placeholder="请输入回复内容..." {...field('reply')} />
    </Sheet>
  );
}
