import { AppText } from '../../components/base/AppText';
import { typography } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

/** Always as high as two lines of text, so that the prices below the names are aligned. */
export function DishName({ children }: { children: string }) {
  const { textScale } = useScreenSize();
  return (
    <AppText kind="small" numberOfLines={2} style={{ height: 2 * typography.small.lineHeight * textScale }}>
      {children}
    </AppText>
  );
}
