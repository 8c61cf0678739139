/*
 * Chooses between the talent centre, the application page and a waiting or error page, based on
 * the account in the store. The request refreshes the account in the background, while the store
 * decides what is shown.
 */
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
import { getTalentTheme } from './talentTheme';

/** Shows talents (达人) their invitations and earnings. Other users can apply to become a talent. */
export function Promote() {
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const { isSignedOut, failure, reload } = useScreenData(refreshConsumerAccount, { whenEmpty: 'failed' });

  // The order matters: being signed out outranks an account that is still in the store. After
  // that, a stored account is enough to pick a page, so the skeleton or error appears just when
  // there is none.
  if (isSignedOut) return <BecomeTalent />;
  if (readFlag(account?.is_recommender)) return <TalentCentre />;
  if (account) return <BecomeTalent />;
  return (
    <Screen header={<TalentHeader theme={getTalentTheme()} />}>
      {failure ? (
        <ErrorState message={failure} onRetry={() => void reload()} />
      ) : (
        <BlocksSkeleton heights={[224, 96, 96, 200]} />
      )}
    </Screen>
  );
}
