/*
 * Draws a round sign with an icon for the accounts listed in SIGNS. Callers have to ask
 * hasSystemSign first, because SystemSign relies on the account being in that table.
 */
import { StyleSheet, View } from 'react-native';

import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { PICTURE_SIZE } from '../../../components/lists/ConversationRow';
import { colors, radius, type Color } from '../../../components/tokens';

/**
 * The type includes undefined, so that looking up an account without a sign has to be dealt with.
 */
const SIGNS: Record<string, [icon: GlyphName, ground: Color] | undefined> = {
  vaxo_services: ['xtongzhizhongxin_o', 'notices'],
  vaxo_buz: ['xdianpu', 'business'],
  vaxo_dr: ['xdaren1', 'ink'],
};

export const hasSystemSign = (userID = '') => SIGNS[userID] !== undefined;

/** The platform's own accounts have no face. */
export function SystemSign({ userID }: { userID: string }) {
  // For an ID that isn't in SIGNS, taking the pair apart would throw.
  const [icon, ground] = SIGNS[userID]!;
  return (
    <View style={[styles.sign, { backgroundColor: colors[ground] }]}>
      <Icon name={icon} size={26} color="onAccent" />
    </View>
  );
}

const styles = StyleSheet.create({
  sign: {
    width: PICTURE_SIZE,
    height: PICTURE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
});
