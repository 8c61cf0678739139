import type { ApiResult } from '../../../api/core/ApiResult';
import { confirmDiscard } from '../../../hooks/formContainer';
import { useFieldErrors, type Check } from '../../../hooks/useFieldErrors';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

/** A question to the platform about what was filled in. */
export interface Proof<Values> {
  ask: () => Promise<ApiResult>;
  /** Over its refusal, and what that says when no reason comes with it. */
  title: string;
  otherwise: string;
  /** What people mend after a refusal. */
  field: keyof Values;
  /** Where the form keeps the answer. */
  keptAs?: keyof Values;
}

/** What stands between people and the next step. */
export interface Step<Values> {
  checks: readonly Check<Values>[];
  proofs?: readonly Proof<Values>[];
  /** Only looked at once the platform has agreed. */
  laterChecks?: readonly Check<Values>[];
}

interface Options<Values extends ApplicationValues> {
  form: ApplicationForm<Values>;
  stepOf: (values: Values) => Step<Values>;
  /** What the platform is asked about on the way: its answer says nothing about other values. */
  proven: readonly (keyof Values)[];
  /** Looks for what keeps people from any step, such as something that didn't load. */
  findHindrance: (values: Values) => Promise<Check<Values> | undefined>;
  /** From the page before the first step. */
  onLeave: () => void;
  /** Before a step back. */
  keep?: () => Promise<void>;
}

/** The way from step to step of an application, and what is wrong on the present one. */
export function useSteps<Values extends ApplicationValues>({
  form,
  stepOf,
  proven,
  findHindrance,
  onLeave,
  keep,
}: Options<Values>) {
  const { uploads } = form;
  /** Also while something is sent: nobody has to wait for the platform to look at what they wrote. */
  const handleBack = async () => {
    const { step } = form.values;
    if (step > 0) {
      void keep?.();
      return form.change((present) => (present.step === step ? ({ step: step - 1 } as Partial<Values>) : {}));
    }
    // All else is in the draft.
    if (!uploads.busy || (await confirmDiscard('photographs'))) onLeave();
  };
  const { checks, laterChecks = [] } = stepOf(form.values);
  const { errorProps, showFirstProblem, showServerRejection } = useFieldErrors(form.values, [
    ...checks,
    ...laterChecks,
  ]);

  const isStillProven = (checked: Values, present: Values) => proven.every((name) => present[name] === checked[name]);
  const change = (checked: Values, changes: Partial<Values>) =>
    form.change((present) => (isStillProven(checked, present) ? changes : {}));

  /** Whether the platform agrees with what was filled in. */
  const isProven = async (
    values: Values,
    { ask, title, otherwise, field, keptAs }: Proof<Values>,
    origin: DialogOrigin,
  ) => {
    const { success, message, requiresLogin, outcomeUnknown } = await ask();
    if (keptAs && !outcomeUnknown && !requiresLogin) change(values, { [keptAs]: success } as Partial<Values>);
    if (!success && !requiresLogin) {
      if (outcomeUnknown) showAlert({ ...origin, actionName: '申请资料' }, title, message || otherwise);
      else showServerRejection(title, message || otherwise, field);
    }
    return success;
  };

  /** Goes on with what was filled in, once nothing on the present step speaks against it. */
  const proceed = (goOn: (values: Values, origin: DialogOrigin) => Promise<void> | void) =>
    form.runIfValid(async (values, origin) => {
      // It would be missing from what is checked or sent.
      if (uploads.busy) return presentAlert('提示', '图片正在上传，请稍候');
      const hindrance = await findHindrance(values);
      const { checks, proofs = [], laterChecks = [] } = stepOf(values);
      if (showFirstProblem(hindrance ? [hindrance] : checks)) return undefined;
      for (const proof of proofs) if (!(await isProven(values, proof, origin))) return undefined;
      return showFirstProblem(laterChecks) ? undefined : goOn(values, origin);
    });

  return {
    /** Its fields say what is wrong with them. */
    form: {
      ...form,
      field: (...[name]: Parameters<typeof form.field>) => ({ ...form.field(name), ...errorProps(name) }),
      mark: (name: keyof Values) => ({ ...form.errorProps(name), ...errorProps(name) }),
    },
    uploads,
    proceed,
    handleNext: () =>
      proceed(async (checked) => {
        await form.save();
        // People may have gone back meanwhile, or corrected something.
        const present = form.present();
        if (present.step !== checked.step || !isStillProven(checked, present)) return;
        const { checks, laterChecks = [] } = stepOf(present);
        if (!showFirstProblem([...checks, ...laterChecks]))
          change(checked, { step: checked.step + 1 } as Partial<Values>);
      }),
    handleBack,
  };
}
