/*
 * Shows a button for the drafts box and one dialog whose content depends on the form's
 * `draftDialog`: 'found', 'box' or 'clearConfirm'. That state lives in the form, so the button,
 * the timed check on the first step and the dialog's own buttons all steer it through
 * `openDialog`. The button opens 'box', the timed check opens 'found', and 'clearConfirm' is
 * reached from 'box' and goes back there when cancelled. Loading, clearing and starting over run
 * through `runUnlessDone`, and end with `finish` once the choice has taken effect.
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
import type { ApplicationForm, ApplicationValues, DraftDialog } from './useApplicationForm';

/**
 * Leaving the first step within these 300 ms cancels the timer, so no check for a draft is started
 * at all.
 */
const DRAFT_CHECK_DELAY_MS = 300;

export interface DraftTexts {
  /** Title of the dialog that asks whether to delete the draft. */
  clearTitle: string;
  /** Label of the button that deletes the draft. */
  clearButton: string;
}

interface Props<Values extends ApplicationValues> {
  form: ApplicationForm<Values>;
  texts: DraftTexts;
}

/**
 * The 草稿箱 (drafts) button in the header, with its dialogs.
 *
 * On the introduction page, a dialog offers to load a stored draft each time the user comes from the menu. The draft is
 * only replaced if the user chooses 重新开始填写 (start over) and fills in a new form.
 */
export function DraftButtonWithDialogs<Values extends ApplicationValues>({ form, texts }: Props<Values>) {
  const { hasDraft, draftDialog: dialog, setDraftDialog: openDialog } = form;
  const { run } = useOneAtATime();
  // A boolean rather than the step itself, so that the effect below doesn't run again between
  // later steps: going from step 2 to 3 leaves it false.
  const isAtStart = form.values.step === 0;
  // `undefined` is the closed state, because the dialog is visible for every other value.
  const close = () => openDialog(undefined);
  // The dialog still accepts presses during its closing animation. Ignore them, because the user has already chosen.
  const isDone = useRef(false);
  // The flag is reset when a dialog opens or changes, but not when `dialog` becomes undefined.
  // That keeps it true during the closing animation, which is when presses must be ignored.
  useEffect(() => {
    if (dialog) isDone.current = false;
  }, [dialog]);
  // The flag is read when `run` calls the action, not when the button is pressed. The origin is
  // copied with the name of this button added, and `load` passes it on to its alert.
  const runUnlessDone = (action: (origin: DialogOrigin) => Promise<void> | void) =>
    run(async (origin) => {
      if (!isDone.current) await action({ ...origin, actionName: '草稿箱' });
    });
  // The ref changes at once, while closing takes effect only with a later render. A press in
  // between is therefore already ignored.
  const finish = () => {
    isDone.current = true;
    close();
  };

  // As an effect event, this reads the current `form` without making it a dependency. Otherwise
  // every change to the form could show the hint again.
  const showAutoSaveHint = useEffectEvent(() => {
    if (!form.isDraftTemporary) showToast('资料将自动保存草稿箱', 'done', { isAtBottom: true });
  });
  // The order of the conditions matters. If the user has already decided about the draft, no check
  // is made, and `isStillShown` is asked only after the wait, because the user may have left the
  // first step meanwhile.
  const offerDraft = useEffectEvent(async (isStillShown: () => boolean) => {
    if (!form.isDraftDecided && (await form.checkForDraft()) && isStillShown()) openDialog('found');
  });
  // Runs on mounting at step 0 and on each return to it. The cleanup needs both parts:
  // `clearTimeout` stops a check that has not begun, and the variable stops one that is already
  // waiting from opening the dialog.
  useEffect(() => {
    if (!isAtStart) return undefined;
    showAutoSaveHint();
    let isStillShown = true;
    const timer = setTimeout(() => void offerDraft(() => isStillShown), DRAFT_CHECK_DELAY_MS);
    return () => {
      isStillShown = false;
      clearTimeout(timer);
    };
  }, [isAtStart]);

  // `finish` is reached only after the values have been replaced. If there is no draft or loading
  // fails, the dialog stays open and its buttons still respond, so the user can try again or
  // choose something else.
  const load = () =>
    runUnlessDone(async (origin) => {
      try {
        const draft = await form.loadDraft();
        if (!draft) return;
        form.replaceValues(draft);
        finish();
      } catch (error) {
        log.warn('读取草稿失败:', error);
        showAlert(origin, '错误', '读取草稿失败');
      }
    });
  // The dialog closes whether `removeDraft` returns true or false; only the toast tells the two
  // results apart.
  const clear = () =>
    runUnlessDone(async () => {
      const isCleared = await form.removeDraft();
      finish();
      showToast(isCleared ? '草稿已清空' : '清空失败，请重试', isCleared ? 'done' : 'failed');
    });
  const startOver = () =>
    runUnlessDone(() => {
      form.startOver();
      finish();
    });

  // The `Record` type makes the compiler demand a title for each kind of dialog, so a new kind
  // can't be added without one.
  const titles: Record<DraftDialog, string> = { found: '发现草稿', box: '草稿箱', clearConfirm: texts.clearTitle };
  return (
    <>
      <Touchable
        accessibilityLabel={hasDraft ? '草稿箱，有 1 份草稿' : '草稿箱'}
        style={styles.entrance}
        onPress={() => openDialog('box')}
      >
        <AppText kind="small" strong color="textSoft">
          草稿箱
        </AppText>
        {hasDraft && <Badge count={1} />}
      </Touchable>
      <Dialog
        visible={dialog !== undefined}
        closesOnBackdropPress={dialog !== 'clearConfirm'}
        title={dialog ? titles[dialog] : ''}
        onClose={() => openDialog(dialog === 'clearConfirm' ? 'box' : undefined)}
      >
        {dialog === 'found' && (
          <>
            <AppText color="textSoft">检测到您有未完成的申请草稿，是否加载？</AppText>
            <View style={styles.buttons}>
              <Button label="加载草稿" onPress={() => void load()} />
              <Button kind="outline" label="重新开始填写" onPress={() => void startOver()} />
            </View>
          </>
        )}
        {dialog === 'box' && (
          <>
            <AppText color="textSoft">{hasDraft ? '是否加载最近保存的草稿？' : '暂无草稿'}</AppText>
            <View style={styles.buttons}>
              {hasDraft ? (
                <>
                  <Button label="加载草稿" onPress={() => void load()} />
                  <Button kind="outlineDanger" label="清空草稿" onPress={() => openDialog('clearConfirm')} />
                  <Button kind="outline" label="取消" onPress={close} />
                </>
              ) : (
                <Button kind="ink" label="确定" onPress={close} />
              )}
            </View>
          </>
        )}
        {dialog === 'clearConfirm' && (
          <>
            <AppText color="textSoft">确定要清空草稿吗？此操作不可恢复。</AppText>
            <View style={styles.buttons}>
              <Button kind="danger" label={texts.clearButton} onPress={() => void clear()} />
              <Button kind="outline" label="取消" onPress={() => openDialog('box')} />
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
