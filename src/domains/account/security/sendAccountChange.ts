import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { digestOf } from '../../../services/exactlyOnce/digestOf';
import type { ExactlyOnceAction, ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { normalizeProfile } from '../../../services/session/userProfile';

interface AccountChange<T, Value, Proof> extends Pick<
  ExactlyOnceAction<T, unknown, Value, Proof>,
  'kind' | 'content' | 'unsavedData' | 'actionName' | 'send' | 'failureMessage'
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
export const sendAccountChange = <T, Value extends string | boolean, Proof, Returned>(
  { profileField, ...change }: AccountChange<T, Value, Proof>,
  showResult: ShowResult<T, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      ...change,
      target: profileField,
      lookupData: digestOf(normalizeText(change.content)),
      whereToCheck: '账户安全',
      followUp: 'version',
      loadServerState: async ({ target, lookupData }) => {
        const { data, ...response } = await apiService.getUserProfile();
        return { ...response, data: digestOf(normalizeText(data && normalizeProfile(data)[target])) === lookupData };
      },
    },
    showResult,
    origin,
  );

const normalizeText = (value: unknown) => String(value).trim().toLowerCase();
