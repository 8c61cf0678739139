import { useEffect, useEffectEvent } from 'react';
import type { ModalProps } from 'react-native';

const { default: OriginalModal } = jest.requireActual<{ default: React.ComponentType<ModalProps> }>(
  '@react-native/jest-preset/jest/mocks/Modal',
);

/** Replaces React Native's modal in unit tests. Calls `onShow` and `onDismiss`, as on iPhones. */
export default function Modal(props: ModalProps) {
  const reportShown = useEffectEvent(() => props.onShow?.({} as never));
  const reportClosed = useEffectEvent(() => props.onDismiss?.());
  const { visible = true } = props;
  useEffect(() => {
    if (!visible) return undefined;
    reportShown();
    return () => reportClosed();
  }, [visible]);
  return <OriginalModal {...props} />;
}
