/*
 * Draws the options of one question, either for choosing or just for reading. The component holds
 * no choice itself: the caller passes the chosen letters and the letters to mark, and onChoose
 * reports the letter that was pressed. Each option's text is read first, and an option without
 * text is skipped. The others get their mark, content and style, which are then wrapped in a
 * Touchable or a plain View.
 */
import { StyleSheet, View } from 'react-native';

import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { ASSESSMENT_OPTIONS, type OptionLetter } from './questions';

interface Props {
  question: TalentAssessmentQuestion;
  chosen?: OptionLetter[];
  /** These options are marked in green. */
  correctLetters?: OptionLetter[];
  /** These options are marked in red. */
  wrongLetters?: OptionLetter[];
  disabled?: boolean;
  /** Leave this out if the user can't choose an answer. */
  onChoose?: (letter: OptionLetter) => void;
}

/** Shows the options A to D of a question. */
export function AnswerOptions({
  question,
  chosen = [],
  correctLetters = [],
  wrongLetters = [],
  disabled,
  onChoose,
}: Props) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View accessibilityRole={readFlag(question.multi_select) ? undefined : 'radiogroup'} style={styles.options}>
      {ASSESSMENT_OPTIONS.map(({ letter, field }) => {
        // A question may fill fewer than four fields. An empty one leaves no gap, and the others
        // keep their letters: without B, the list reads A, C, D.
        const text = readText(question[field]);
        if (!text) return null;
        // A letter in both lists counts as right. With chosen ['B'], correctLetters ['A'] and
        // wrongLetters ['B'], A gets a green sign, B a red one and the other options none. The
        // sign also replaces the plain check of a chosen option.
        const mark = correctLetters.includes(letter) ? 'right' : wrongLetters.includes(letter) ? 'wrong' : undefined;
        const isChosen = chosen.includes(letter);
        const content = (
          <>
            <NumberText style={styles.letter}>{letter}.</NumberText>
            <AppText kind="lead" style={styles.words}>
              {text}
            </AppText>
            {mark ? (
              <View
                accessibilityLabel={mark === 'right' ? '正确答案' : '选错'}
                style={[styles.sign, styles[`${mark}Sign`]]}
              >
                <Icon name={mark === 'right' ? 'check' : 'xguanbi'} size={14} color="onAccent" strokeWidth={3} />
              </View>
            ) : (
              isChosen && <Icon name="check" size={22} strokeWidth={2} />
            )}
          </>
        );
        // The order matters, because later styles win: a mark's colours replace the ground of a
        // chosen option.
        const optionStyle = [
          styles.option,
          isVeryNarrow && styles.tight,
          isChosen && styles.chosen,
          mark && styles[mark],
        ];
        // Without a handler there is nothing to press, so the option isn't announced as a radio
        // button or checkbox. The flag disabled is different: it keeps the control but blocks it.
        if (!onChoose) {
          return (
            <View key={letter} style={optionStyle}>
              {content}
            </View>
          );
        }
        // Here multi_select changes only the announced role. Whether a new letter replaces the old
        // one or joins it is up to the caller's onChoose.
        return (
          <Touchable
            key={letter}
            accessibilityRole={readFlag(question.multi_select) ? 'checkbox' : 'radio'}
            accessibilityLabel={`${letter}. ${text}`}
            aria-checked={isChosen}
            disabled={disabled}
            pressEffect="lit"
            style={optionStyle}
            onPress={() => onChoose(letter)}
          >
            {content}
          </Touchable>
        );
      })}
    </View>
  );
}

const MARK_SIZE = 22;

/**
 * Options have a transparent border from the start, so a mark only colours it and the words don't
 * move. The padding gives up the border's 1.5, which leaves space.l between the outer edge and the
 * content.
 */
const styles = StyleSheet.create({
  options: { gap: space.s },
  option: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l - 1.5,
    borderWidth: 1.5,
    borderColor: colors.transparent,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  tight: { gap: space.xs, paddingHorizontal: space.s },
  chosen: { backgroundColor: colors.lit },
  right: { borderColor: colors.success, backgroundColor: colors.successSoft },
  wrong: { borderColor: colors.danger, backgroundColor: colors.dangerSoft },
  letter: { minWidth: 22 },
  words: { flex: 1 },
  sign: {
    width: MARK_SIZE,
    height: MARK_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  rightSign: { backgroundColor: colors.success },
  wrongSign: { backgroundColor: colors.danger },
});
