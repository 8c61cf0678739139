import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, type GestureResponderEvent, type ViewProps } from 'react-native';

import { showAlert } from '../../platform/alerts/alert';
import { onBackground } from '../../platform/device/foreground';
import { vibrate } from '../../platform/device/vibrate';
import { askForMicrophone, type MicrophonePermission } from '../../platform/media/microphone';
import { startRecording, stopRecording } from '../../platform/media/sound';
import { openAppSettings } from '../../platform/otherApps/links';
import { deleteLocalFile } from '../../platform/storage/localFiles';
import { useInFront } from '../../services/navigation/useInFront';

/** The seconds are as measured, with their fraction. */
export type OnRecorded = (file: string, seconds: number) => void;

export interface Recorder {
  /** Since when, in milliseconds. */
  since?: number;
  /** The finger has gone up: letting go throws the recording away. */
  cancelling: boolean;
  /** For the button that is held. */
  hold: ViewProps;
}

/** So far up the finger must go. */
const AWAY = 72;

interface Press {
  y: number;
  isHeld: boolean;
  since?: number;
}

interface Options {
  /** The press has to last this long first. */
  delayMs?: number;
  isWanted?: boolean;
  /** Nothing else is open while somebody speaks. */
  onBegin?: () => void;
}

/**
 * Records for as long as a button is held. Whatever else ends the press throws the recording away: another screen, a
 * call, the app going to the background, the end of what it was meant for. A finger that is lifted before the recording
 * has begun records nothing.
 */
export function useRecorder(onRecorded: OnRecorded, { delayMs = 0, isWanted = true, onBegin }: Options = {}): Recorder {
  const inFront = useInFront() && isWanted;
  const press = useRef<Press>(undefined);
  const [since, setSince] = useState<number>();
  const [cancelling, setCancelling] = useState(false);

  const begin = async ({ nativeEvent }: GestureResponderEvent) => {
    if (press.current) return;
    const own: Press = { y: nativeEvent.pageY, isHeld: true };
    press.current = own;
    setCancelling(false);
    try {
      if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
      if (!own.isHeld) return;
      const permission = await askForMicrophone();
      if (!own.isHeld) return;
      if (permission !== 'granted') return explain(permission);
      Keyboard.dismiss();
      onBegin?.();
      buzz(10);
      const start = Date.now();
      await startRecording();
      if (!own.isHeld) return await discard();
      own.since = start;
      setSince(start);
    } catch {
      showAlert('提示', '开始录音失败，请重试');
    } finally {
      // One press at a time, also when it ended before the recording could begin.
      if (!own.since) press.current = undefined;
    }
  };

  const end = async (isCancelled: boolean) => {
    const own = press.current;
    if (!own?.isHeld) return;
    own.isHeld = false;
    setSince(undefined);
    setCancelling(false);
    if (!own.since) return;
    buzz(isCancelled ? 12 : 20);
    const seconds = (Date.now() - own.since) / 1000;
    try {
      if (isCancelled) return await discard();
      const file = await stopRecording();
      if (file) onRecorded(file, seconds);
      else showAlert('提示', '录音文件不存在，请重试');
    } catch {
      showAlert('提示', '录音失败，请重试');
    } finally {
      press.current = undefined;
    }
  };

  const cancel = useEffectEvent(() => void end(true));
  useEffect(() => {
    if (!inFront) return undefined;
    const stop = onBackground(() => cancel());
    return () => {
      stop();
      cancel();
    };
  }, [inFront]);

  const hold: ViewProps = {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant: (event) => void begin(event),
    onResponderMove: ({ nativeEvent }) => {
      const isAway = press.current !== undefined && press.current.y - nativeEvent.pageY > AWAY;
      if (isAway === cancelling) return;
      if (isAway) buzz(14);
      setCancelling(isAway);
    },
    onResponderRelease: ({ nativeEvent }) =>
      void end(press.current !== undefined && press.current.y - nativeEvent.pageY > AWAY),
    onResponderTerminate: () => void end(true),
  };
  return { since, cancelling, hold };
}

async function discard(): Promise<void> {
  const file = await stopRecording();
  if (file) await deleteLocalFile(file).catch(() => {});
}

const buzz = (ms: number) => vibrate({ ios: ms, android: ms });

function explain(permission: Exclude<MicrophonePermission, 'granted'>): void {
  const [title, message] =
    permission === 'denied'
      ? ['需要麦克风权限', '发送语音需要使用麦克风。']
      : ['麦克风权限被禁用', '请在设置中开启麦克风权限。'];
  showAlert(title, message, [
    { text: '取消', style: 'cancel' },
    { text: '去设置', onPress: openAppSettings },
  ]);
}
