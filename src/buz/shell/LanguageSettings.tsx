/*
 * Draws a list of languages that works like a radio group. Pressing a row stores its key in the
 * component's state, and the next render compares each row with that key to place the highlight,
 * the bold label and the check mark. The state lives only as long as the page is mounted, so it
 * starts at Simplified Chinese each time.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { Section } from '../../components/lists/ListRow';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, space } from '../../components/tokens';

/**
 * The const assertion keeps the keys as literal types, from which the state below takes its type.
 * A language added here is therefore accepted by setChosen without another change.
 */
const LANGUAGES = [
  { key: 'zh-CN', label: '简体中文', ownName: '简体中文' },
  { key: 'zh-TW', label: '繁体中文', ownName: '繁體中文' },
  { key: 'en-US', label: 'English', ownName: 'English' },
] as const;

/** The choice has no effect yet, since the app is only available in Simplified Chinese. No button opens this page. */
export function LanguageSettings() {
  const [chosen, setChosen] = useState<(typeof LANGUAGES)[number]['key']>('zh-CN');
  return (
    <Screen header={<ScreenHeader title="语言设置" />}>
      <AppText color="textSoft">选择您偏好的语言，更改后可能需要重启应用才能生效</AppText>
      <Section>
        {LANGUAGES.map(({ key, label, ownName }) => {
          // True for exactly one row, since the keys are unique and pressing the chosen row again
          // doesn't clear it.
          const isChosen = key === chosen;
          return (
            <Touchable
              key={key}
              accessibilityRole="radio"
              accessibilityLabel={label}
              aria-checked={isChosen}
              pressEffect="background"
              style={[styles.language, isChosen && styles.chosen]}
              onPress={() => setChosen(key)}
            >
              <View style={styles.words}>
                <AppText strong={isChosen}>{label}</AppText>
                <AppText kind="small" color="textSoft">
                  {ownName}
                </AppText>
              </View>
              {isChosen && <Icon name="check" size={20} color="ink" />}
            </Touchable>
          );
        })}
      </Section>
    </Screen>
  );
}

const styles = StyleSheet.create({
  language: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
  },
  chosen: { backgroundColor: colors.lit },
  words: { flex: 1 },
});
