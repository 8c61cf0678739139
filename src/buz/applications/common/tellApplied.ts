import type { SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

/** With what the platform has made of it. Over once people have read so. */
export type OnSent = (origin: DialogOrigin, isStillThere: boolean, sent?: SubmittedApplication) => Promise<void>;

/** Tells how an application ended, and empties the form that held these values once it is there. */
export const tellApplied =
  <Values extends ApplicationValues>(
    form: ApplicationForm<Values>,
    values: Values,
    onSent: OnSent,
  ): ShowResult<SubmittedApplication> =>
  async (sent, origin) => {
    if (showUnlessDone(sent, origin, '提交失败')) return;
    // First, so that nobody sees the empty form.
    const isRead = onSent(origin, form.isStill(values), sent.data);
    await form.finish(values);
    await isRead;
  };
