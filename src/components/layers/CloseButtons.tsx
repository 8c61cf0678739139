import { useContext } from 'react';

import { Button, type ButtonProps } from '../controls/Button';
import { IconButton } from '../controls/IconButton';
import { CloseLayerContext } from './layerSlot';

/** Cross in the corner of a sheet or dialog. The user is asked before unsaved input is lost. */
export function CloseIconButton() {
  const close = useContext(CloseLayerContext);
  return <IconButton name="xguanbi" color="textSoft" label="关闭" onPress={close} />;
}

/**
 * Button "取消" (cancel), which closes the surrounding sheet or dialog. The user is asked before unsaved input is lost.
 */
export function CancelButton(looks: Partial<Pick<ButtonProps, 'label' | 'kind' | 'size' | 'style'>>) {
  const close = useContext(CloseLayerContext);
  return <Button kind="outline" label="取消" {...looks} onPress={close} />;
}
