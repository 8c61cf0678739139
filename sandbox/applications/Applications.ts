import type { CorporateTransferVerify } from '../../src/api/account/corporateTransfer';
import { localTime } from '../core/localTime';
import type { Person } from '../core/people';

export type Role = 'merchant' | 'agent';

/** Somebody asks to open a shop, or to look after a region. */
export interface Application {
  id: number;
  role: Role;
  person: Person;
  /** The shop's or the company's name. */
  name: string;
  status: 'pending' | 'approved' | 'rejected';
  at: Date;
  reviewedAt?: Date;
  reason?: string;
  /** What the form held. */
  form: Record<string, unknown>;
  /** By which a company proves its account. */
  transfer?: CorporateTransferVerify;
}

const PAYEE = {
  payee_name: 'Lumora科技有限公司',
  payee_bank: '山城银行',
  payee_card: '6600120033210068',
  payee_cnaps: '313701000268',
};

export class Applications {
  /** Oldest first. */
  readonly all: Application[] = [];
  private readonly listeners: ((application: Application) => void)[] = [];

  add(application: Omit<Application, 'id' | 'status' | 'transfer'>): Application {
    const added: Application = {
      ...application,
      id: 4101 + this.all.length,
      status: 'pending',
      transfer: transferFor(application.form),
    };
    this.all.push(added);
    return added;
  }

  /** The newest first. */
  of = (person: Person, role: Role) =>
    this.all.filter((each) => each.person === person && each.role === role).toReversed();

  isOpenOrApproved = (person: Person, role: Role) => this.of(person, role).some(({ status }) => status !== 'rejected');

  /** The name that somebody was let in with. */
  shopNameOf = (person: Person) => this.of(person, 'merchant').find(({ status }) => status === 'approved')?.name;

  /** Approved without a reason against it. */
  review(application: Application | undefined, reason?: string, at = new Date()): void {
    if (application?.status !== 'pending') return;
    Object.assign(application, { status: reason ? 'rejected' : 'approved', reason, reviewedAt: at });
    if (!reason) application.person[application.role === 'merchant' ? 'isMerchant' : 'isAgent'] = true;
    for (const listener of this.listeners) listener(application);
  }

  onReview(listener: (application: Application) => void): void {
    this.listeners.push(listener);
  }

  /** Somebody says that the transfer was made; then the platform looks for it in its books. */
  submitTransfer({ transfer }: Application): boolean {
    if (transfer?.status !== 'pending_transfer' && transfer?.status !== 'rejected') return false;
    Object.assign(transfer, { status: 'submitted', submitted_at: localTime(new Date()), reject_reason: undefined });
    return true;
  }

  /** Approved without a reason against it. */
  reviewTransfer(reason?: string): void {
    const transfer = this.all.findLast((each) => each.transfer?.status === 'submitted')?.transfer;
    if (!transfer) return;
    const status = reason ? 'rejected' : 'approved';
    Object.assign(transfer, { status, reviewed_at: localTime(new Date()), reject_reason: reason });
  }
}

/** Only for a company's own account; shops and agents name it differently. */
function transferFor(form: Record<string, unknown>): CorporateTransferVerify | undefined {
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
