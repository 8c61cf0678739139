/*
 * Draws a column of letters and turns a touch on it into calls of onPress. A tap on a letter and a
 * finger sliding over the column both end in show, which passes on a letter only if the list has
 * entries for it. The state origin holds the letter shown large and whether the finger is still
 * down; once it is let go, a timer clears it. Sliding needs the column's place in the window, so
 * that is measured when the slide begins.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type GestureResponderEvent, type ViewInstance, type ViewStyle } from 'react-native';

import { Figure } from '../base/Figure';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';

interface Props {
  /** Those in use, in their order. */
  letters: string[];
  onPress: (letter: string) => void;
  /** The rest of the alphabet stands there too, in grey. */
  whole?: boolean;
}

const ALPHABET = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
/** The letter stays large for a moment after the finger has gone. */
const SHOWN_MS = 500;

/**
 * The letters over the right edge of a long list, which leaves room for them: a press or a finger that slides over them
 * leads there, and shows the letter large.
 */
export function LetterIndex({ letters, onPress, whole }: Props) {
  const [origin, setPressed] = useState<{ letter: string; held: boolean }>();
  const index = useRef<ViewInstance>(null);
  // The height starts at 1, not 0, so that slide never divides by zero if a move comes before the
  // measurement.
  const box = useRef({ top: 0, height: 1 });
  const shown = whole ? ALPHABET : letters;

  // The timer runs only after release. Touching another letter in that time changes origin, and
  // the cleanup stops the old timer before it can hide the new letter.
  useEffect(() => {
    if (!origin || origin.held) return undefined;
    const timer = setTimeout(() => setPressed(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [origin]);

  // A letter that is already shown is passed over, so a finger moving within one letter calls
  // onPress once, not at every move.
  const show = (letter: string | undefined) => {
    if (!letter || !letters.includes(letter) || letter === origin?.letter) return;
    setPressed({ letter, held: true });
    onPress(letter);
  };
  // Turns the finger's height into a position among the letters shown. With top 100, height 520
  // and 26 letters, pageY 165 gives 65 / 520 * 26 = 3.25, so position 3, which is D. Above or
  // below the column the position has no letter, and show ignores it.
  const slide = ({ nativeEvent }: GestureResponderEvent) =>
    show(shown[Math.floor(((nativeEvent.pageY - box.current.top) / box.current.height) * shown.length)]);
  const letGo = () => setPressed((old) => old && { ...old, held: false });

  return (
    <View style={styles.place}>
      <View
        ref={index}
        style={styles.index}
        onMoveShouldSetResponderCapture={() => true}
        onResponderGrant={() =>
          index.current?.measureInWindow((_x, top, _width, height) => void (box.current = { top, height }))
        }
        onResponderMove={slide}
        onResponderRelease={letGo}
        onResponderTerminate={letGo}
      >
        {shown.map((letter) => (
          <Touchable
            key={letter}
            accessibilityLabel={letter}
            disabled={!letters.includes(letter)}
            style={[styles.letter, whole && styles.low]}
            onPress={() => {
              // Both run in one press: letGo gets the state that show has just set, because it
              // passes a function to setPressed instead of reading origin.
              show(letter);
              letGo();
            }}
          >
            {letter === origin?.letter && (
              <>
                <View style={styles.lit} />
                <View style={styles.large}>
                  <Figure size="m" color="onInk">
                    {letter}
                  </Figure>
                </View>
              </>
            )}
            <Figure
              size="xs"
              color={letters.includes(letter) ? (whole ? 'text' : 'textSoft') : 'idle'}
              style={styles.word}
            >
              {letter}
            </Figure>
          </Touchable>
        ))}
      </View>
    </View>
  );
}

const LARGE = 56;

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    width: TOUCH_SIZE,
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
    right: TOUCH_SIZE + space.l,
    width: LARGE,
    height: LARGE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.ink,
    pointerEvents: 'none',
  },
});
