/*
 * Shows the entrance to the draft and a single dialog that switches between three questions: a
 * draft was found, the draft box, and the confirmation before clearing. The open question is kept
 * in the form, so whatever holds the form can open the dialog. Loading, clearing and starting over
 * all go through `answer`, which ignores them once `end` has marked the question as answered. At
 * step 0, an effect also looks for a draft after a short wait and offers it.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Badge } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Dialog } from '../../../components/layers/Dialog';
import { MIN_TOUCH_SIZE, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { log } from '../../../platform/log';
import { showToast } from '../../../services/toast';
import type { ApplicationForm, ApplicationValues, DraftQuestion } from './useApplicationForm';

/**
 * Leaving step 0 within this time cancels the search for a draft before it begins.
 */
const FOUND_AFTER_MS = 300;

export interface DraftWords {
  /** Over the question whether the draft goes. */
  clear: string;
  /** The answer that removes it. */
  yes: string;
}

interface Props<Values extends ApplicationValues> {
  form: ApplicationForm<Values>;
  words: DraftWords;
}

/**
 * The way to the draft, in the head of a form. On the page before the form it offers a draft by itself, on each way in
 * from the menu. The draft waits until people have chosen: only "重新开始填写" lets another one take its place.
 */
export function DraftBox<Values extends ApplicationValues>({ form, words }: Props<Values>) {
  const { hasDraft, draftQuestion: question, askAboutDraft: ask } = form;
  const { run } = useOneAtATime();
  const isAtStart = form.values.step === 0;
  const close = () => ask(undefined);
  // The question still takes keys while it goes: by then it has its answer.
  const isAnswered = useRef(false);
  // Each new question can be answered again. When the question becomes undefined the mark stays,
  // so presses during the closing of the dialog are still ignored.
  useEffect(() => {
    if (question) isAnswered.current = false;
  }, [question]);
  // The mark is checked when the action starts, not when the button is pressed. If a second press
  // on "加载草稿" gets its turn after the first has loaded the draft, it finds the mark set and does
  // nothing.
  const answer = (action: (origin: DialogOrigin) => Promise<void> | void) =>
    run(async (origin) => {
      if (!isAnswered.current) await action({ ...origin, actionName: '草稿箱' });
    });
  // The ref changes at once, while closing needs another render. Setting it first leaves no gap in
  // which a press could still count.
  const end = () => {
    isAnswered.current = true;
    close();
  };

  // As effect events, this and `offer` read the latest form without being dependencies of the
  // effect below. Otherwise the toast could appear again whenever the form changes.
  const promise = useEffectEvent(() => {
    if (!form.isDraftShortLived) showToast('资料将自动保存草稿箱', 'done', { isAtBottom: true });
  });
  // `isHere` is asked after the search, because the user may have left step 0 while it ran. A
  // draft that is already settled isn't searched for at all.
  const offer = useEffectEvent(async (isHere: () => boolean) => {
    if (!form.isDraftSettled && (await form.lookForDraft()) && isHere()) ask('found');
  });
  // Depends on the boolean and not on the step number: going from step 1 to 2 changes nothing,
  // while coming back from 1 to 0 shows the toast and looks for a draft again.
  useEffect(() => {
    if (!isAtStart) return undefined;
    promise();
    let isHere = true;
    const timer = setTimeout(() => void offer(() => isHere), FOUND_AFTER_MS);
    // Both lines are needed: clearing the timer stops an offer that hasn't begun, and the flag
    // stops one that is already waiting for its search.
    return () => {
      isHere = false;
      clearTimeout(timer);
    };
  }, [isAtStart]);

  // `end` comes after the form is refilled. If reading fails, the question stays open and
  // unanswered behind the alert, so the user can press again.
  const load = () =>
    answer(async (origin) => {
      try {
        const draft = await form.readDraft();
        if (!draft) return;
        form.refill(draft);
        end();
      } catch (error) {
        log.warn('读取草稿失败:', error);
        showAlert(origin, '错误', '读取草稿失败');
      }
    });
  // The question ends whether or not the draft could be removed, and the toast tells which. To try
  // again, the user opens the draft box once more.
  const clear = () =>
    answer(async () => {
      const isCleared = await form.removeDraft();
      end();
      showToast(isCleared ? '草稿已清空' : '清空失败，请重试', isCleared ? 'done' : 'failed');
    });
  const startOver = () =>
    answer(() => {
      form.startOver();
      end();
    });

  // The Record type makes TypeScript demand a title for every DraftQuestion, so a new question
  // can't be added without one.
  const titles: Record<DraftQuestion, string> = { found: '发现草稿', box: '草稿箱', clearConfirm: words.clear };
  // Closing the confirmation leads back to the draft box, while closing either other question
  // closes the dialog. A press on the backdrop doesn't close the confirmation, so the choice about
  // clearing takes a deliberate press.
  return (
    <>
      <Touchable
        accessibilityLabel={hasDraft ? '草稿箱，有 1 份草稿' : '草稿箱'}
        style={styles.entrance}
        onPress={() => ask('box')}
      >
        <AppText kind="small" strong color="textSoft">
          草稿箱
        </AppText>
        {hasDraft && <Badge count={1} />}
      </Touchable>
      <Dialog
        visible={question !== undefined}
        closesOnBackdropPress={question !== 'clearConfirm'}
        title={question ? titles[question] : ''}
        onClose={() => ask(question === 'clearConfirm' ? 'box' : undefined)}
      >
        {question === 'found' && (
          <>
            <AppText color="textSoft">检测到您有未完成的申请草稿，是否加载？</AppText>
            <View style={styles.buttons}>
              <Button label="加载草稿" onPress={() => void load()} />
              <Button kind="outline" label="重新开始填写" onPress={() => void startOver()} />
            </View>
          </>
        )}
        {question === 'box' && (
          <>
            <AppText color="textSoft">{hasDraft ? '是否加载最近保存的草稿？' : '暂无草稿'}</AppText>
            <View style={styles.buttons}>
              {hasDraft ? (
                <>
                  <Button label="加载草稿" onPress={() => void load()} />
                  <Button kind="outlineDanger" label="清空草稿" onPress={() => ask('clearConfirm')} />
                  <Button kind="outline" label="取消" onPress={close} />
                </>
              ) : (
                <Button kind="ink" label="确定" onPress={close} />
              )}
            </View>
          </>
        )}
        {question === 'clearConfirm' && (
          <>
            <AppText color="textSoft">确定要清空草稿吗？此操作不可恢复。</AppText>
            <View style={styles.buttons}>
              <Button kind="danger" label={words.yes} onPress={() => void clear()} />
              <Button kind="outline" label="取消" onPress={() => ask('box')} />
            </View>
          </>
        )}
      </Dialog>
    </>
  );
}

const styles = StyleSheet.create({
  entrance: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
  },
  buttons: { gap: space.m },
});
