import type { LianlianSync, SettlementAccountChange } from '../../src/api/account/settlementAccount';
import type { User } from '../core/users';

/** The bank card to which the payment provider sends a shop's income. */
export interface SettlementCard {
  method: SettlementAccountChange['settlement_method'];
  number: string;
  bankName: string;
  branch?: string;
}

const DEFAULT_CARD: SettlementCard = {
  method: 'legal_person',
  number: '6228480076541236021',
  bankName: '山城银行',
  branch: '山城银行贵阳观山湖支行',
};

const SEQNO = 'TXN20261224000318';

/** Possible replies of the payment provider to a new card. The server saves the new card in any case. */
export const PROVIDER_ANSWERS = {
  受理: { attempted: true, lianlian_accepted: true, txn_seqno: SEQNO },
  不受理: { attempted: true, lianlian_accepted: false, ret_msg: '银行卡户名校验不通过', txn_seqno: SEQNO },
  没有子商户号: { attempted: false, skipped_reason: 'no_sub_mchid' },
  证照上传失败: { attempted: false, skipped_reason: 'lianlian_doc_upload_failed', ret_msg: '图片无法读取' },
} satisfies Record<string, LianlianSync>;

export class SettlementCards {
  providerAnswer: LianlianSync = PROVIDER_ANSWERS.受理;
  private readonly cards = new Map<User, SettlementCard>();

  get = (user: User) => this.cards.get(user) ?? DEFAULT_CARD;

  change = (user: User, card: SettlementCard) => void this.cards.set(user, card);
}
