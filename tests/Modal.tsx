import { useEffect, useEffectEvent } from 'react';
import type { ModalProps } from 'react-native';

const { default: Drawn } = jest.requireActual<{ default: React.ComponentType<ModalProps> }>(
  '@react-native/jest-preset/jest/mocks/Modal',
);

/** Tells when it stands on the screen, and when it has gone, as iPhones do. */
export default function Modal(props: ModalProps) {
  const tellShown = useEffectEvent(() => props.onShow?.({} as never));
  const tellGone = useEffectEvent(() => props.onDismiss?.());
  const { visible = true } = props;
  useEffect(() => {
    if (!visible) return undefined;
    tellShown();
    return () => tellGone();
  }, [visible]);
  return <Drawn {...props} />;
}
