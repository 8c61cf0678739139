import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, type GestureResponderEvent, type ViewProps } from 'react-native';

import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { onBackground } from '../../platform/device/foreground';
import { vibrate } from '../../platform/device/vibrate';
import { requestMicrophonePermission } from '../../platform/media/microphone';
import type { PermissionStatus } from '../../platform/media/permission';
import { startRecording, stopRecording } from '../../platform/media/sound';
import { openAppSettings } from '../../platform/otherApps/links';
import { deleteLocalFile } from '../../platform/storage/localFiles';
import { createSerialQueue } from '../../services/exactlyOnce/createSerialQueue';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/** Called with the recorded file. `seconds` isn't rounded. */
export type OnRecorded = (file: string, seconds: number) => void;

export interface Recorder {
  /** When the recording started, in milliseconds. Undefined while nothing is being recorded. */
  startedAt?: number;
  /** Whether the finger has slid up. Releasing the button then deletes the recording instead of sending it. */
  isCancelling: boolean;
  /** Touch handlers for the button that the user holds. */
  buttonProps: ViewProps;
}

/** How far the finger has to slide up to cancel the recording, in pixels. */
const CANCEL_DISTANCE = 72;

interface Press {
  origin: DialogOrigin;
  startY: number;
  /** Whether the finger has slid up so far that releasing it cancels the recording. */
  isInCancelArea: boolean;
  hasEnded: boolean;
  /** Resolves when the press ends. The value is true if the recording is cancelled. */
  released: Promise<boolean>;
  release: (isCancelled: boolean) => void;
}

function createPress(startY: number): Press {
  let release: Press['release'] = () => {};
  const released = new Promise<boolean>((resolve) => (release = resolve));
  return {
    origin: { ...createDialogOrigin(), actionName: '语音' },
    startY,
    isInCancelArea: false,
    hasEnded: false,
    released,
    release,
  };
}

interface Options {
  /** How long the user has to hold the button before the recording starts. */
  delayMs?: number;
  isEnabled?: boolean;
  /** Called right before the recording starts, for example to close open panels. */
  onStart?: () => void;
}

/**
 * Records a voice message while the user holds a button.
 *
 * The recording is deleted if the press is interrupted: by a phone call, by another screen, because the app goes to the
 * background, or because `isEnabled` becomes false. If the finger is lifted before the recording has started, nothing
 * is recorded.
 */
export function useHoldToRecord(
  onRecorded: OnRecorded,
  { delayMs = 0, isEnabled = true, onStart }: Options = {},
): Recorder {
  const isScreenVisible = useIsScreenVisible() && isEnabled;
  const currentPress = useRef<Press>(undefined);
  const isVisibleRef = useRef(false);
  const [runInOrder] = useState(createSerialQueue);
  const [startedAt, setStartedAt] = useState<number>();
  const [isCancelling, setCancelling] = useState(false);

  const record = async (press: Press) => {
    let hasStarted = false;
    try {
      if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
      if (press.hasEnded) return;
      const permission = await requestMicrophonePermission();
      // The permission dialog may have interrupted the press. So explain a refusal even if the press has ended, unless
      // the screen is no longer visible.
      if (permission !== 'granted')
        return isVisibleRef.current ? void showPermissionDialog(press.origin, permission) : undefined;
      if (press.hasEnded) return;
      Keyboard.dismiss();
      onStart?.();
      vibrateFor(10);
      const start = Date.now();
      const { ended } = await startRecording();
      if (press.hasEnded) return await discardRecording();
      setStartedAt(start);
      // If the phone stops the recording, for example because the microphone is taken away, treat this like a released
      // button.
      void ended?.then(() => currentPress.current === press && endPress(press.isInCancelArea));
      hasStarted = true;

      const isCancelled = await press.released;
      const seconds = (Date.now() - start) / 1000;
      vibrateFor(isCancelled ? 12 : 20);
      if (isCancelled) return await discardRecording();
      const file = await stopRecording();
      if (file) onRecorded(file, seconds);
      else showAlert(press.origin, '提示', '录音文件不存在，请重试');
    } catch {
      if (hasStarted) showAlert(press.origin, '提示', '录音失败，请重试');
      else if (isVisibleRef.current) showAlert(press.origin, '提示', '开始录音失败，请重试');
    }
  };

  const startPress = ({ nativeEvent }: GestureResponderEvent) => {
    if (currentPress.current) return;
    const press = createPress(nativeEvent.pageY);
    currentPress.current = press;
    setCancelling(false);
    // If the user presses again quickly, the new recording starts as soon as the microphone is free.
    void runInOrder(() => record(press));
  };

  const endPress = (isCancelled: boolean) => {
    const press = currentPress.current;
    if (!press) return;
    currentPress.current = undefined;
    press.hasEnded = true;
    press.release(isCancelled);
    setStartedAt(undefined);
    setCancelling(false);
  };

  const cancel = useEffectEvent(() => endPress(true));
  useEffect(() => {
    if (!isScreenVisible) return undefined;
    isVisibleRef.current = true;
    const stop = onBackground(() => cancel());
    return () => {
      isVisibleRef.current = false;
      stop();
      cancel();
    };
  }, [isScreenVisible]);

  const buttonProps: ViewProps = {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant: startPress,
    onResponderMove: ({ nativeEvent }) => {
      const isAway =
        currentPress.current !== undefined && currentPress.current.startY - nativeEvent.pageY > CANCEL_DISTANCE;
      if (currentPress.current) currentPress.current.isInCancelArea = isAway;
      if (isAway === isCancelling) return;
      if (isAway) vibrateFor(14);
      setCancelling(isAway);
    },
    onResponderRelease: ({ nativeEvent }) =>
      endPress(currentPress.current !== undefined && currentPress.current.startY - nativeEvent.pageY > CANCEL_DISTANCE),
    onResponderTerminate: () => endPress(true),
  };
  return { startedAt, isCancelling, buttonProps };
}

async function discardRecording(): Promise<void> {
  const file = await stopRecording();
  if (file) await deleteLocalFile(file).catch(() => {});
}

const vibrateFor = (ms: number) => vibrate({ ios: ms, android: ms });

async function showPermissionDialog(
  origin: DialogOrigin,
  permission: Exclude<PermissionStatus, 'granted'>,
): Promise<void> {
  const [title, message] =
    permission === 'denied'
      ? ['需要麦克风权限', '发送语音需要使用麦克风。']
      : ['麦克风权限被禁用', '请在设置中开启麦克风权限。'];
  if (await showConfirm(origin, title, message, { yes: '去设置', no: '取消' })) openAppSettings();
}
