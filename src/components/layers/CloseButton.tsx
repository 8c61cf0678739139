import { useContext } from 'react';

import { Button, type ButtonProps } from '../controls/Button';
import { IconButton } from '../controls/IconButton';
import { CloseContext } from './place';

/** The cross in the corner of a layer. */
export function CloseCross() {
  const close = useContext(CloseContext);
  return <IconButton name="xguanbi" color="textSoft" label="关闭" onPress={close} />;
}

/** Beside what a layer is for. As with all ways out, people are asked before they lose what they have filled in. */
export function CancelButton(looks: Partial<Pick<ButtonProps, 'label' | 'kind' | 'size' | 'style'>>) {
  const close = useContext(CloseContext);
  return <Button kind="outline" label="取消" {...looks} onPress={close} />;
}
