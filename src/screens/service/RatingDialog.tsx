import { useState } from 'react';

import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { StarRating } from '../../components/controls/StarRating';
import { TextField } from '../../components/controls/TextField';
import { Dialog } from '../../components/layers/Dialog';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import type { ServiceTalk } from '../../services/customerService/ServiceTalk';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

const WORDS = ['非常不满意', '不满意', '一般', '满意', '非常满意'];

interface Props {
  visible: boolean;
  talk: ServiceTalk;
  /** Who rates a talk that ended earlier has come for something else; others have done what they came for. */
  staysAfter: boolean;
}

/** Asks how it was, once a talk is over. */
export function RatingDialog({ visible, talk, staysAfter }: Props) {
  const navigation = useAppNavigation();
  const { busy, run } = useOneAtATime();
  const [score, setScore] = useState(5);
  const [comment, setComment] = useState('');

  const leave = () => {
    if (!staysAfter && navigation.isFocused()) navigation.goBack();
  };
  const skip = () => {
    if (busy) return;
    talk.leave();
    leave();
  };
  const submit = async () => {
    const failure = await talk.rate(score, comment.trim());
    if (failure) return showAlert(failure.title, failure.message);
    talk.leave();
    setComment('');
    await ask('感谢您的评价', '您的反馈对我们很重要！');
    leave();
  };

  return (
    <Dialog visible={visible} title="评价本次服务" onClose={skip}>
      <StarRating value={score} onChange={setScore} />
      <AppText strong>{WORDS[score - 1]}</AppText>
      <TextField
        multiline
        maxLength={200}
        placeholder="请输入您的评价（选填）"
        value={comment}
        onChangeText={setComment}
      />
      <ButtonRow even>
        <Button kind="quiet" size="medium" label="暂不评价" disabled={busy} onPress={skip} />
        <Button
          size="medium"
          label={busy ? '提交中...' : '提交评价'}
          disabled={busy}
          onPress={() => void run(submit)}
        />
      </ButtonRow>
    </Dialog>
  );
}
