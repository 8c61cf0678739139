import type { CorporateTransferVerify } from '../../src/api/account/corporateTransfer';
import { formatDateTime } from '../core/dates';
import type { User } from '../core/users';

export type ApplicantRole = 'merchant' | 'agent';

/** A request to become a merchant or a regional agent. */
export interface Application {
  id: number;
  role: ApplicantRole;
  user: User;
  /** Name of the shop or of the agent's company. */
  name: string;
  status: 'pending' | 'approved' | 'rejected';
  at: Date;
  reviewedAt?: Date;
  reason?: string;
  /** The form's values, as the app sent them. */
  form: Record<string, unknown>;
  /** Only for company accounts: a small bank transfer that proves who owns the account. */
  transfer?: CorporateTransferVerify;
}

const PAYEE = {
  payee_name: 'Lumora科技有限公司',
  payee_bank: '山城银行',
  payee_card: '6600120033210068',
  payee_cnaps: '313701000268',
};

export class Applications {
  /** Sorted by date, oldest first. */
  readonly all: Application[] = [];
  private readonly listeners: ((application: Application) => void)[] = [];

  add(application: Omit<Application, 'id' | 'status' | 'transfer'>): Application {
    const added: Application = {
      ...application,
      id: 4101 + this.all.length,
      status: 'pending',
      transfer: createTransferVerification(application.form),
    };
    this.all.push(added);
    return added;
  }

  /** Sorted by date, newest first. */
  findByUser = (user: User, role: ApplicantRole) =>
    this.all.filter((each) => each.user === user && each.role === role).toReversed();

  hasPendingOrApproved = (user: User, role: ApplicantRole) =>
    this.findByUser(user, role).some(({ status }) => status !== 'rejected');

  /** Returns the name of the user's shop or agency from their approved application, or undefined. */
  approvedNameOf = (user: User, role: ApplicantRole) =>
    this.findByUser(user, role).find(({ status }) => status === 'approved')?.name;

  /** Approves the application, or rejects it if there is a `reason`. */
  review(application: Application | undefined, reason?: string, at = new Date()): void {
    if (application?.status !== 'pending') return;
    Object.assign(application, { status: reason ? 'rejected' : 'approved', reason, reviewedAt: at });
    if (!reason) application.user[application.role === 'merchant' ? 'isMerchant' : 'isAgent'] = true;
    for (const listener of this.listeners) listener(application);
  }

  onReview(listener: (application: Application) => void): void {
    this.listeners.push(listener);
  }

  /**
   * Records that the user has made the bank transfer that proves their ownership of the account. Returns false if the
   * server isn't waiting for a transfer.
   */
  submitTransfer({ transfer }: Application): boolean {
    if (transfer?.status !== 'pending_transfer' && transfer?.status !== 'rejected') return false;
    Object.assign(transfer, {
      status: 'submitted',
      submitted_at: formatDateTime(new Date()),
      reject_reason: undefined,
    });
    return true;
  }

  /** Approves the newest bank transfer that a merchant has submitted as proof, or rejects it if there is a `reason`. */
  reviewTransfer(reason?: string): void {
    const transfer = this.all.findLast((each) => each.transfer?.status === 'submitted')?.transfer;
    if (!transfer) return;
    const status = reason ? 'rejected' : 'approved';
    Object.assign(transfer, { status, reviewed_at: formatDateTime(new Date()), reject_reason: reason });
  }
}

/**
 * Returns the bank transfer that verifies a company account, or undefined for personal accounts. The forms of merchants
 * and agents use different field names.
 */
function createTransferVerification(form: Record<string, unknown>): CorporateTransferVerify | undefined {
  const text = (...names: string[]) => String(names.map((name) => form[name]).find(Boolean) ?? '');
  if (text('settlement_method', 'settlement_account_type') !== 'corporate') return undefined;
  return {
    status: 'pending_transfer',
    payer: {
      payer_name: text('subject_name'),
      payer_bank: text('corporate_settlement_bank_name', 'bank_name'),
      payer_branch: text('corporate_cnaps_name', 'cnaps_name'),
      payer_card: text('bank_card', 'bank_account'),
      payer_cnaps: text('corporate_cnaps_code', 'cnaps_code'),
    },
    payee: PAYEE,
    verify_amount: '0.37',
    transfer_remark: '打款验证',
  };
}
