import { StyleSheet, View } from 'react-native';

import { Figure } from '../base/Figure';
import { Touchable } from '../base/Touchable';
import { space } from '../tokens';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ'.split('');

/** The alphabet beside a long list; letters without an entry are grey. */
export function LetterIndex({ letters, onPress }: { letters: string[]; onPress: (letter: string) => void }) {
  return (
    <View style={styles.index}>
      {LETTERS.map((letter) => {
        const disabled = !letters.includes(letter);
        return (
          <Touchable
            key={letter}
            accessibilityLabel={letter}
            drawnSize={SIZE}
            disabled={disabled}
            style={styles.letter}
            onPress={() => onPress(letter)}
          >
            <Figure size="xs" color={disabled ? 'idle' : 'text'} style={styles.word}>
              {letter}
            </Figure>
          </Touchable>
        );
      })}
    </View>
  );
}

const SIZE = 44;

const styles = StyleSheet.create({
  index: { justifyContent: 'center', paddingVertical: space.s },
  letter: { flexShrink: 1, width: SIZE, height: 24, alignItems: 'center', justifyContent: 'center' },
  word: { fontSize: 13 },
});
