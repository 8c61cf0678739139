import type { SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

/**
 * Called when the application was submitted, with the server's response. Resolves when the user has closed the success
 * message.
 */
export type OnSent = (origin: DialogOrigin, isFormUnchanged: boolean, sent?: SubmittedApplication) => Promise<void>;

/**
 * Returns the function that shows the result of a submission. After a success, it also empties the form, unless the
 * user has changed the values in the meantime.
 */
export const createResultHandler =
  <Values extends ApplicationValues>(
    form: ApplicationForm<Values>,
    values: Values,
    onSent: OnSent,
  ): ShowResult<SubmittedApplication> =>
  async (result, origin) => {
    if (showReasonIfNotDone(result, origin, '提交失败')) return;
    // Call `onSent` before emptying the form. `onSent` opens another page, so the user never sees the empty form.
    const messageClosed = onSent(origin, form.isUnchangedSince(values), result.data);
    await form.clearFormAndDraft(values);
    await messageClosed;
  };
