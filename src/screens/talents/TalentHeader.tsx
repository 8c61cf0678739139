/*
 * Draws the large header of the talent pages, with ground and text colour taken from the theme.
 */
import { ColouredHeader } from '../../components/page/ColouredHeader';
import { colors } from '../../components/tokens';
import type { TalentTheme } from './talentTheme';

export const TalentHeader = ({ theme }: { theme: TalentTheme }) => (
  <ColouredHeader large background={colors[theme.headerBackground]} color={theme.onButton} title="达人中心" />
);
