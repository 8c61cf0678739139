import { readFlag } from '../../api/core/fields';
import { ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { useScreenData } from '../../hooks/useScreenData';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { useAppSelector } from '../../store/useAppSelector';
import { BecomeTalent } from './application/BecomeTalent';
import { TalentCentre } from './centre/TalentCentre';
import { TalentHeader } from './TalentHeader';
import { talentTheme } from './talentTheme';

/** Where people become talents, and where talents invite others and see what they earned. */
export function Promote() {
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const { isSignedOut, failure, reload } = useScreenData(refreshConsumerAccount, { whenEmpty: 'failed' });

  if (isSignedOut) return <BecomeTalent />;
  if (readFlag(account?.is_recommender)) return <TalentCentre />;
  if (account) return <BecomeTalent />;
  return (
    <Screen header={<TalentHeader theme={talentTheme()} />}>
      {failure ? (
        <ErrorState message={failure} onRetry={() => void reload()} />
      ) : (
        <BlocksSkeleton heights={[224, 96, 96, 200]} />
      )}
    </Screen>
  );
}
