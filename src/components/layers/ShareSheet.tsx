import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { lights, radius, space } from '../tokens';
import { Sheet } from './Sheet';
import { useAfterwards } from './useAfterwards';

export interface ShareWay {
  label: string;
  icon: GlyphName;
  onPress: () => void;
}

interface Props {
  visible: boolean;
  /** By "取消", a touch beside it, or a way that was chosen, which is taken once the sheet has gone. */
  onClose: () => void;
  title: string;
  hint?: string;
  ways: ShareWay[];
}

const LIGHTS = [lights.mint, lights.butter, lights.sky, lights.lilac, lights.rose, lights.peach];

/** Where something can be sent to. */
export function ShareSheet({ visible, onClose, title, hint, ways }: Props) {
  const { choose, carryOut } = useAfterwards(onClose);
  return (
    <Sheet flush cancel visible={visible} title={title} onClose={onClose} onGone={carryOut}>
      {hint && (
        <AppText kind="small" color="textSoft" style={styles.hint}>
          {hint}
        </AppText>
      )}
      <View style={styles.ways}>
        {ways.map(({ label, icon, onPress }, index) => (
          <Touchable key={label} accessibilityLabel={label} style={styles.way} onPress={() => choose(onPress)}>
            <View style={styles.icon}>
              <View style={[styles.light, { backgroundColor: LIGHTS[index % LIGHTS.length] }]} />
              <View>
                <Icon name={icon} size={28} color="ink" />
              </View>
            </View>
            <AppText kind="small" center>
              {label}
            </AppText>
          </Touchable>
        ))}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  hint: { paddingHorizontal: space.xl },
  ways: { flexDirection: 'row', flexWrap: 'wrap', padding: space.s, paddingTop: space.xl },
  way: { width: '33.33%', alignItems: 'center', gap: space.xs, paddingHorizontal: space.s, paddingBottom: space.l },
  icon: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  light: { position: 'absolute', right: 0, bottom: 0, width: 32, height: 32, borderRadius: radius.full },
});
