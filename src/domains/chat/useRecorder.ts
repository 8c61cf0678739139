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
  origin: DialogOrigin;
  y: number;
  /** The finger has slid up, to where letting go throws the recording away. */
  isAway: boolean;
  isOver: boolean;
  /** Yields whether the recording is thrown away. */
  released: Promise<boolean>;
  release: (isCancelled: boolean) => void;
}

function newPress(y: number): Press {
  let release: Press['release'] = () => {};
  const released = new Promise<boolean>((resolve) => (release = resolve));
  return {
    origin: { ...createDialogOrigin(), actionName: '语音' },
    y,
    isAway: false,
    isOver: false,
    released,
    release,
  };
}

interface Options {
  /** The press has to last this long first. */
  delayMs?: number;
  isWanted?: boolean;
  /** Nothing else is open while somebody speaks. */
  onBegin?: () => void;
}

/**
 * Records for as long as a button is held, and the microphone is there. Whatever else ends the press throws the recording
 * away: another screen, a call, the app going to the background, the end of what it was meant for. A finger that is lifted
 * before the recording has begun records nothing.
 */
export function useRecorder(onRecorded: OnRecorded, { delayMs = 0, isWanted = true, onBegin }: Options = {}): Recorder {
  const isScreenVisible = useIsScreenVisible() && isWanted;
  const held = useRef<Press>(undefined);
  const isHere = useRef(false);
  const [runInOrder] = useState(createSerialQueue);
  const [since, setSince] = useState<number>();
  const [cancelling, setCancelling] = useState(false);

  const record = async (own: Press) => {
    let hasBegun = false;
    try {
      if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
      if (own.isOver) return;
      const permission = await requestMicrophonePermission();
      // The phone's own question has taken the finger away.
      if (permission !== 'granted') return isHere.current ? void explain(own.origin, permission) : undefined;
      if (own.isOver) return;
      Keyboard.dismiss();
      onBegin?.();
      buzz(10);
      const start = Date.now();
      const { ended } = await startRecording();
      if (own.isOver) return await discard();
      setSince(start);
      // Whoever loses their microphone has let go with it.
      void ended?.then(() => held.current === own && end(own.isAway));
      hasBegun = true;

      const isCancelled = await own.released;
      const seconds = (Date.now() - start) / 1000;
      buzz(isCancelled ? 12 : 20);
      if (isCancelled) return await discard();
      const file = await stopRecording();
      if (file) onRecorded(file, seconds);
      else showAlert(own.origin, '提示', '录音文件不存在，请重试');
    } catch {
      if (hasBegun) showAlert(own.origin, '提示', '录音失败，请重试');
      else if (isHere.current) showAlert(own.origin, '提示', '开始录音失败，请重试');
    }
  };

  const begin = ({ nativeEvent }: GestureResponderEvent) => {
    if (held.current) return;
    const own = newPress(nativeEvent.pageY);
    held.current = own;
    setCancelling(false);
    // Whoever presses again in a hurry is heard as soon as the microphone is free.
    void runInOrder(() => record(own));
  };

  const end = (isCancelled: boolean) => {
    const own = held.current;
    if (!own) return;
    held.current = undefined;
    own.isOver = true;
    own.release(isCancelled);
    setSince(undefined);
    setCancelling(false);
  };

  const cancel = useEffectEvent(() => end(true));
  useEffect(() => {
    if (!isScreenVisible) return undefined;
    isHere.current = true;
    const stop = onBackground(() => cancel());
    return () => {
      isHere.current = false;
      stop();
      cancel();
    };
  }, [isScreenVisible]);

  const hold: ViewProps = {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant: begin,
    onResponderMove: ({ nativeEvent }) => {
      const isAway = held.current !== undefined && held.current.y - nativeEvent.pageY > AWAY;
      if (held.current) held.current.isAway = isAway;
      if (isAway === cancelling) return;
      if (isAway) buzz(14);
      setCancelling(isAway);
    },
    onResponderRelease: ({ nativeEvent }) =>
      end(held.current !== undefined && held.current.y - nativeEvent.pageY > AWAY),
    onResponderTerminate: () => end(true),
  };
  return { since, cancelling, hold };
}

async function discard(): Promise<void> {
  const file = await stopRecording();
  if (file) await deleteLocalFile(file).catch(() => {});
}

const buzz = (ms: number) => vibrate({ ios: ms, android: ms });

async function explain(origin: DialogOrigin, permission: Exclude<PermissionStatus, 'granted'>): Promise<void> {
  const [title, message] =
    permission === 'denied'
      ? ['需要麦克风权限', '发送语音需要使用麦克风。']
      : ['麦克风权限被禁用', '请在设置中开启麦克风权限。'];
  if (await showConfirm(origin, title, message, { yes: '去设置', no: '取消' })) openAppSettings();
}
