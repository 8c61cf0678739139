import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { digestOf } from '../../../services/exactlyOnce/digestOf';
import type { ExactlyOnceAction, ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { normalizeProfile } from '../../../services/session/userProfile';

interface Change<T, Value, Proof> extends Pick<
  ExactlyOnceAction<T, unknown, Value, Proof>,
  'kind' | 'content' | 'unsavedData' | 'called' | 'send' | 'failureMessage'
> {
  /** What stands there once it was done. */
  content: Value;
  /** The part of the profile that tells whether it was. */
  shownBy: keyof UserProfile;
}

/** Changes what the account is reached by. When no answer comes, the profile tells what is true. */
export const changeAccount = <T, Value extends string | boolean, Proof, Told>(
  { shownBy, ...change }: Change<T, Value, Proof>,
  showResult: ShowResult<T, Told>,
  origin: DialogOrigin,
): Promise<Told> =>
  sendExactlyOnce(
    {
      ...change,
      of: shownBy,
      clue: digestOf(wordsOf(change.content)),
      whereToCheck: '账户安全',
      followUp: 'version',
      loadServerState: async ({ of, clue }) => {
        const { data, ...answer } = await apiService.getUserProfile();
        return { ...answer, data: digestOf(wordsOf(data && normalizeProfile(data)[of])) === clue };
      },
    },
    showResult,
    origin,
  );

const wordsOf = (value: unknown) => String(value).trim().toLowerCase();
