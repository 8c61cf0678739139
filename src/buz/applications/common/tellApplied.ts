import type { SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { Matter } from '../../../platform/alerts/matter';
import type { Tell } from '../../../services/settle/deed';
import { tellUndone } from '../../../services/settle/tellUndone';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

/** With what the platform has made of it. Over once people have read so. */
export type OnSent = (matter: Matter, isStillThere: boolean, sent?: SubmittedApplication) => Promise<void>;

/** Tells how an application ended, and empties the form that held these values once it is there. */
export const tellApplied =
  <Values extends ApplicationValues>(
    form: ApplicationForm<Values>,
    values: Values,
    onSent: OnSent,
  ): Tell<SubmittedApplication> =>
  async (sent, matter) => {
    if (tellUndone(sent, matter, '提交失败')) return;
    // First, so that nobody sees the empty form.
    const isRead = onSent(matter, form.isStill(values), sent.data);
    await form.finish(values);
    await isRead;
  };
