import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Badge } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Dialog } from '../../../components/layers/Dialog';
import { space, TOUCH_SIZE } from '../../../components/tokens';
import { showAlert } from '../../../platform/alerts/alert';
import { log } from '../../../platform/log';
import { showToast } from '../../../services/toast';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

type Mode = 'found' | 'box' | 'clearConfirm';

const FOUND_AFTER_MS = 300;

const TITLES: Record<Mode, string> = { found: '发现草稿', box: '草稿箱', clearConfirm: '确认清空' };

/**
 * The way to the draft, in the head of a form. On the page before the form it offers a draft by itself, once on each
 * way in from the menu.
 */
export function DraftBox<Values extends ApplicationValues>({ form }: { form: ApplicationForm<Values> }) {
  const [mode, setMode] = useState<Mode>();
  const { hasDraft } = form;
  const isAtStart = form.values.step === 0;
  const close = () => setMode(undefined);

  const offer = useEffectEvent(async () => {
    if (form.isDraftSettled || !(await form.lookForDraft())) return;
    form.settleDraft(true);
    setMode('found');
  });
  useEffect(() => {
    if (!isAtStart) return undefined;
    showToast('资料将自动保存草稿箱');
    const timer = setTimeout(() => void offer(), FOUND_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isAtStart]);

  const load = async () => {
    try {
      const draft = await form.readDraft();
      if (!draft) return;
      form.refill(form.restore(draft));
      close();
    } catch (error) {
      log.warn('读取草稿失败:', error);
      showAlert('错误', '读取草稿失败');
    }
  };
  const clear = async () => {
    const isCleared = await form.removeDraft();
    close();
    showToast(isCleared ? '草稿已清空' : '清空失败，请重试', isCleared ? 'done' : 'failed');
  };
  const startOver = () => {
    form.startOver();
    close();
  };

  return (
    <>
      <Touchable
        accessibilityLabel={hasDraft ? '草稿箱，有 1 份草稿' : '草稿箱'}
        style={styles.entrance}
        onPress={() => setMode('box')}
      >
        <AppText kind="small" strong color="textSoft">
          草稿箱
        </AppText>
        {hasDraft && <Badge count={1} />}
      </Touchable>
      <Dialog
        visible={mode !== undefined}
        title={mode ? TITLES[mode] : ''}
        onClose={() => setMode(mode === 'clearConfirm' ? 'box' : undefined)}
      >
        {mode === 'found' && (
          <>
            <AppText color="textSoft">检测到您有未完成的申请草稿，是否加载？</AppText>
            <View style={styles.buttons}>
              <Button label="加载草稿" onPress={() => void load()} />
              <Button kind="outline" label="重新开始填写" onPress={startOver} />
            </View>
          </>
        )}
        {mode === 'box' && (
          <>
            <AppText color="textSoft">{hasDraft ? '是否加载最近保存的草稿？' : '暂无草稿'}</AppText>
            <View style={styles.buttons}>
              {hasDraft ? (
                <>
                  <Button label="加载草稿" onPress={() => void load()} />
                  <Button kind="outlineDanger" label="清空草稿" onPress={() => setMode('clearConfirm')} />
                  <Button kind="outline" label="取消" onPress={close} />
                </>
              ) : (
                <Button kind="ink" label="确定" onPress={close} />
              )}
            </View>
          </>
        )}
        {mode === 'clearConfirm' && (
          <>
            <AppText color="textSoft">确定要清空草稿吗？此操作不可恢复。</AppText>
            <View style={styles.buttons}>
              <Button kind="danger" label="确定" onPress={() => void clear()} />
              <Button kind="outline" label="取消" onPress={() => setMode('box')} />
            </View>
          </>
        )}
      </Dialog>
    </>
  );
}

const styles = StyleSheet.create({
  entrance: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
  },
  buttons: { gap: space.m },
});
