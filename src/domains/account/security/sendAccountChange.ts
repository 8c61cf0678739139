import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { digestOf } from '../../../services/exactlyOnce/digestOf';
import type { ExactlyOnceAction, ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { normalizeProfile } from '../../../services/session/userProfile';

interface AccountChange<T, Value, Proof> extends Pick<
  ExactlyOnceAction<T, unknown, Value, Proof>,
  'kind' | 'content' | 'unsavedData' | 'called' | 'send' | 'failureMessage'
> {
  /** The new value of the profile's field. */
  content: Value;
  /** The field of the user's profile that shows whether the change was done. */
  profileField: keyof UserProfile;
}

/**
 * Changes the user's phone, e-mail address or linked apps exactly once. If no response arrives, the profile shows
 * whether the change was done.
 */
export const sendAccountChange = <T, Value extends string | boolean, Proof, Told>(
  { profileField, ...change }: AccountChange<T, Value, Proof>,
  showResult: ShowResult<T, Told>,
  origin: DialogOrigin,
): Promise<Told> =>
  sendExactlyOnce(
    {
      ...change,
      of: profileField,
      clue: digestOf(normalizeText(change.content)),
      whereToCheck: '账户安全',
      followUp: 'version',
      loadServerState: async ({ of, clue }) => {
        const { data, ...answer } = await apiService.getUserProfile();
        return { ...answer, data: digestOf(normalizeText(data && normalizeProfile(data)[of])) === clue };
      },
    },
    showResult,
    origin,
  );

const normalizeText = (value: unknown) => String(value).trim().toLowerCase();
