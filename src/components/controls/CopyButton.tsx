import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';

interface Props extends Pick<TouchableProps, 'about' | 'style' | 'onPress'> {
  /** What it copies, for those who hear the screen: "订单号". */
  what?: string;
  /** It says so for a moment. */
  done?: boolean;
}

/** Copies the number, code or address that stands before it. */
export function CopyButton({ what = '', done, style, ...props }: Props) {
  const color = done ? 'success' : 'accentText';
  return (
    <Touchable accessibilityLabel={`复制${what}`} drawnSize={HEIGHT} style={[styles.button, style]} {...props}>
      <Icon name={done ? 'check' : 'copy'} size={18} color={color} strokeWidth={done ? 2.5 : 2} />
      <AppText kind="small" strong color={color} accessibilityLiveRegion="polite">
        {done ? '已复制' : '复制'}
      </AppText>
    </Touchable>
  );
}

const HEIGHT = 34;

const styles = StyleSheet.create({
  // It makes the line that it stands in no higher.
  button: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: space.xs, marginVertical: -5 },
});
