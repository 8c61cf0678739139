/*
 * Draws a column of letters and reports the chosen one through `onPress`, either from a tap on a
 * letter or from a finger that slides along the column. Sliding is handled by the column itself:
 * it measures its position when the gesture starts, then turns each finger position into a letter.
 * Both ways go through `selectLetter`, which stores the letter as held and enlarges it. They must
 * end with `release`, which starts the timer that removes the enlarged letter.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type GestureResponderEvent, type ViewInstance, type ViewStyle } from 'react-native';

import { NumberText } from '../base/NumberText';
import { Touchable } from '../base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../tokens';

interface Props {
  /** Only the letters that the list contains, in alphabetical order. */
  letters: string[];
  onPress: (letter: string) => void;
  /** Also shows the letters that the list doesn't contain, in grey. */
  showsFullAlphabet?: boolean;
}

const ALPHABET = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
/** How long the letter stays enlarged after the finger has left the screen. */
const ENLARGED_MS = 500;

/**
 * The alphabet at the right edge of a long list. The user presses a letter, or slides over the letters, to scroll the
 * list to that letter. The list must leave space for the alphabet.
 */
export function AlphabetIndex({ letters, onPress, showsFullAlphabet }: Props) {
  // The enlarged letter. It stays without a time limit while `isHeld` is true; undefined means
  // that no letter is enlarged.
  const [pressed, setPressed] = useState<{ letter: string; isHeld: boolean }>();
  const column = useRef<ViewInstance>(null);
  // Position of the column in the window. Until the measurement arrives, the height of 1 avoids a
  // division by zero, and a touch at 300 gives an index far beyond the last letter, so nothing is
  // selected.
  const bounds = useRef({ top: 0, height: 1 });
  const visibleLetters = showsFullAlphabet ? ALPHABET : letters;

  useEffect(() => {
    // The cleanup stops the timer of the previous letter when another one is pressed. Otherwise
    // that timer would remove the new letter too early.
    if (!pressed || pressed.isHeld) return undefined;
    const timer = setTimeout(() => setPressed(undefined), ENLARGED_MS);
    return () => clearTimeout(timer);
  }, [pressed]);

  const selectLetter = (letter: string | undefined) => {
    // Move events arrive many times within one letter, but `onPress` should run once for it.
    // Positions outside the column give undefined, and grey letters aren't in `letters`; both
    // leave the last selected letter as it is.
    if (!letter || !letters.includes(letter) || letter === pressed?.letter) return;
    setPressed({ letter, isHeld: true });
    onPress(letter);
  };
  // Divides the column evenly among the visible letters. With a top of 100, a height of 520 and 26
  // letters, a finger at 150 gives 50 / 520 * 26 = 2.5, so index 2, which is C in the full
  // alphabet.
  const selectLetterUnderFinger = ({ nativeEvent }: GestureResponderEvent) =>
    selectLetter(
      visibleLetters[
        Math.floor(((nativeEvent.pageY - bounds.current.top) / bounds.current.height) * visibleLetters.length)
      ],
    );
  // Uses the updater form because a tap calls this right after `selectLetter`, when `pressed` in
  // this render is still the old value. The new object also makes the effect run again and start
  // the timer.
  const release = () => setPressed((old) => old && { ...old, isHeld: false });

  return (
    <View style={styles.place}>
      <View
        ref={column}
        style={styles.index}
        onMoveShouldSetResponderCapture={() => true}
        onResponderGrant={() =>
          column.current?.measureInWindow((_x, top, _width, height) => void (bounds.current = { top, height }))
        }
        onResponderMove={selectLetterUnderFinger}
        onResponderRelease={release}
        onResponderTerminate={release}
      >
        {visibleLetters.map((letter) => (
          <Touchable
            key={letter}
            accessibilityLabel={letter}
            disabled={!letters.includes(letter)}
            style={[styles.letter, showsFullAlphabet && styles.low]}
            onPress={() => {
              selectLetter(letter);
              release();
            }}
          >
            {letter === pressed?.letter && (
              <>
                <View style={styles.lit} />
                <View style={styles.large}>
                  <NumberText size="m" color="onInk">
                    {letter}
                  </NumberText>
                </View>
              </>
            )}
            <NumberText
              size="xs"
              color={letters.includes(letter) ? (showsFullAlphabet ? 'text' : 'textSoft') : 'idle'}
              style={styles.word}
            >
              {letter}
            </NumberText>
          </Touchable>
        ))}
      </View>
    </View>
  );
}

const ENLARGED_SIZE = 56;

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    width: MIN_TOUCH_SIZE,
    justifyContent: 'center',
    paddingVertical: space.s,
    pointerEvents: 'box-none',
  },
  index: { flexShrink: 1, touchAction: 'none' } as ViewStyle,
  letter: { flexShrink: 1, height: 28, alignItems: 'center', justifyContent: 'center' },
  low: { height: 24 },
  word: { fontSize: 13, lineHeight: 20 },
  lit: { position: 'absolute', width: 24, height: 24, borderRadius: radius.full, backgroundColor: colors.lit },
  large: {
    position: 'absolute',
    right: MIN_TOUCH_SIZE + space.l,
    width: ENLARGED_SIZE,
    height: ENLARGED_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.ink,
    pointerEvents: 'none',
  },
});
