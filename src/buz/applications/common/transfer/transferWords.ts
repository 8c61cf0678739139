/*
 * Supplies the account rows of a verification transfer and joins them into a single text for
 * pasting. Both accounts go through the same row format, so each line reads label, full-width
 * colon, value.
 */
import type { CorporateTransferVerify } from '../../../../api/account/corporateTransfer';
import { readText, trimmed } from '../../../../api/core/fields';

export const REMARK = '打款验证';

/** Each account as its rows show it. */
export const payerRows = ({ payer }: CorporateTransferVerify): [label: string, value: unknown][] =>
  payer
    ? [
        ['户名', payer.payer_name],
        ['开户银行', payer.payer_bank],
        ['开户支行', payer.payer_branch],
        ['账号', payer.payer_card],
        ['联行号', payer.payer_cnaps],
      ]
    : [];

/**
 * Has no branch row, unlike the payer's list, and is empty without a payee.
 */
export const payeeRows = ({ payee }: CorporateTransferVerify): [label: string, value: unknown][] =>
  payee
    ? [
        ['户名', payee.payee_name],
        ['开户银行', payee.payee_bank],
        ['账号', payee.payee_card],
        ['联行号', payee.payee_cnaps],
      ]
    : [];

/** Whether the applicant's account is known well enough to say "from this one". */
export const isPayerKnown = ({ payer }: CorporateTransferVerify): boolean =>
  [payer?.payer_name, payer?.payer_bank, payer?.payer_branch, payer?.payer_card].some((value) => trimmed(value) !== '');

/**
 * A row ['户名', '面馆'] becomes 户名：面馆.
 */
const written = (rows: [string, unknown][]) => rows.map(([label, value]) => `${label}：${readText(value)}`);

/** All that people need in their bank's own app. */
export function buildCopyAllText(transfer: CorporateTransferVerify): string {
  // Taken once, because its length decides whether the payer's section appears and its rows then
  // fill that section.
  const payer = payerRows(transfer);
  // The empty strings become blank lines between the sections when everything is joined.
  return [
    ...(payer.length > 0 ? ['—— 您的打款账户（请从这里转出） ——', ...written(payer), ''] : []),
    `打款金额（元）：${readText(transfer.verify_amount)}`,
    `建议备注/附言：${transfer.transfer_remark ?? REMARK}`,
    '',
    '—— 收款账户（请转到这里） ——',
    ...written(payeeRows(transfer)),
  ].join('\n');
}
