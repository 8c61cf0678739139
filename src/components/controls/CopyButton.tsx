import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';

interface Props extends Pick<TouchableProps, 'labelSuffix' | 'style' | 'onPress'> {
  /** What is copied, such as "订单号" (order number). Only screen readers read it. */
  itemName?: string;
  /** Shows "已复制" (copied) instead of "复制" (copy). */
  isCopied?: boolean;
}

/** Button beside a number, code or address. `onPress` must copy the text. */
export function CopyButton({ itemName = '', isCopied, style, ...props }: Props) {
  const color = isCopied ? 'success' : 'accentText';
  return (
    <Touchable accessibilityLabel={`复制${itemName}`} visibleSize={HEIGHT} style={[styles.button, style]} {...props}>
      <Icon name={isCopied ? 'check' : 'copy'} size={18} color={color} strokeWidth={isCopied ? 2.5 : 2} />
      <AppText kind="small" strong color={color} accessibilityLiveRegion="polite">
        {isCopied ? '已复制' : '复制'}
      </AppText>
    </Touchable>
  );
}

const HEIGHT = 34;

const styles = StyleSheet.create({
  // Without the negative margin, the button would make its line of text higher.
  button: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: space.xs, marginVertical: -5 },
});
