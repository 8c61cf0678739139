/*
 * Checks how `useGroupBuy` interprets a failed request for the user's participation. The screen is
 * opened as by an invited, signed-in user, and only the participation response varies. A busy
 * server must leave the question open, while a refusal counts as not having joined.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord } from '../../../api/base/talentGroupBuy';
import type { ApiResult } from '../../../api/core/ApiResult';
import { groupBuyOrderFromApi } from '../../../services/campaigns/groupBuyOrder';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';
import { useGroupBuy } from './useGroupBuy';

jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/navigation/useParams');
jest.mock('../../../services/session/AuthContext');

test.each<[string, ApiResult<GroupBuyParticipantRecord | null>, boolean]>([
  ['unknown while the server is busy', { success: false, message: '系统繁忙，请稍后再试' }, true],
  ['not joined, if the server says so', { success: false, message: '您还没有参团' }, false],
  ['not joined, if the server refuses without a reason', { success: false }, false],
])('shows whether the user has joined a group: %s', async (_what, response, isUnknown) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  // The participation is requested only for a signed-in user.
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  const row = { orderId: 41, shareUuid: 'a-group-of-friends', status: 'ongoing' };
  // `fromParticipation` makes the hook load the group by share code, so that is the order request
  // mocked below.
  jest.mocked(useParams).mockReturnValue({ fromParticipation: true, item: groupBuyOrderFromApi(row) });
  jest.spyOn(apiService, 'getTalentGroupBuyOrderByShareUuid').mockResolvedValue({ success: true, data: row });
  // A failed roster request only leaves the roster undefined, so it can't influence the result.
  jest.spyOn(apiService, 'getTalentGroupBuyRoster').mockResolvedValue({ success: false });
  const request = jest.spyOn(apiService, 'getTalentGroupBuyMyParticipant').mockResolvedValue(response);

  const { result } = renderHook(useGroupBuy);
  // The loading flag alone doesn't prove that the request was made, so wait for the call first.
  await waitFor(() => expect(request).toHaveBeenCalled());
  await waitFor(() => expect(result.current.isParticipationLoading).toBe(false));
  // All three responses have `success: false`, so the difference comes from how
  // `loadParticipation` classifies them.
  expect(result.current.isParticipationUnknown).toBe(isUnknown);
});
