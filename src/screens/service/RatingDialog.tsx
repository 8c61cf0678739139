/*
 * Collects a star score and an optional comment for a customer service session and sends them
 * through the `ServiceChat` object. Rating and skipping both close the ended session in the chat
 * first and only then decide whether to leave the screen, because that decision depends on the
 * chat's phase.
 */
import type { CsSession } from '../../api/base/customerService';
import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { StarRatingInput } from '../../components/controls/StarRating';
import { TextField } from '../../components/controls/TextField';
import { CancelButton } from '../../components/layers/CloseButtons';
import { Dialog } from '../../components/layers/Dialog';
import { useForm } from '../../hooks/useForm';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait } from '../../platform/alerts/dialogs';
import type { ServiceChat } from '../../services/customerService/ServiceChat';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

/**
 * The score starts at 5, so a user who submits without touching the stars gives the full score.
 */
const EMPTY = { score: 5, comment: '' };
/**
 * Indexed by score minus 1: a score of 5 reads entry 4, '非常满意'. The order must therefore run from
 * worst to best.
 */
const SCORE_LABELS = ['非常不满意', '不满意', '一般', '满意', '非常满意'];

interface Props {
  visible: boolean;
  chat: ServiceChat;
  /** The chat session that the user rates. */
  session?: CsSession;
  /**
   * Whether the screen stays open after the rating. Set this if the user rates an earlier session, and has opened the
   * screen for another reason.
   */
  staysOnScreen: boolean;
}

/** Asks the user to rate the service after a chat with an agent. */
export function RatingDialog({ visible, chat, session, staysOnScreen }: Props) {
  const navigation = useAppNavigation();
  // The session ID is part of the form's identity, which keeps text typed for one session apart
  // from another's.
  const { values, change, field, reset, busy, submit } = useForm(
    { kind: 'service rating', recordId: session?.session_id },
    EMPTY,
  );

  // Reads the phase from the chat at this moment, since the props date from an earlier render. The
  // focus check prevents closing a different screen if the user has moved on meanwhile.
  const goBackIfFinished = () => {
    const isOver = chat.getState().phase === 'idle';
    if (!staysOnScreen && isOver && navigation.isFocused()) navigation.goBack();
  };
  const skip = () => {
    chat.closeEndedSession();
    goBackIfFinished();
  };
  const rate = async ({ score, comment }: typeof EMPTY, origin: DialogOrigin) => {
    const rating = { ...origin, actionName: '客服评价' };
    const failure = await chat.rate(score, comment.trim());
    // On failure nothing is closed or reset, so the user can try again with the same score and
    // comment.
    if (failure) {
      showAlert(rating, failure.title, failure.message);
      return false;
    }
    chat.closeEndedSession(session);
    reset();
    // Waits until the thanks are dismissed, so that the screen doesn't close underneath the
    // message.
    await showAlertAndWait(rating, '感谢您的评价', '您的反馈对我们很重要！', [{ text: '确定' }]);
    goBackIfFinished();
    return true;
  };

  return (
    <Dialog visible={visible} title="评价本次服务" onClose={skip}>
      <StarRatingInput value={values.score} onChange={(score) => change({ score })} />
      <AppText strong>{SCORE_LABELS[values.score - 1]}</AppText>
      <TextField multiline maxLength={200} placeholder="请输入您的评价（选填）" {...field('comment')} />
      <ButtonRow equalWidths>
        <CancelButton kind="quiet" size="medium" label="暂不评价" />
        <Button
          size="medium"
          label={busy ? '提交中...' : '提交评价'}
          disabled={busy}
          onPress={() => void submit(rate)}
        />
      </ButtonRow>
    </Dialog>
  );
}
