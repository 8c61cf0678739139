/*
 * Turns the data of a verification transfer into labelled rows, and those rows into one text to
 * copy. The panel renders the same rows, so a change to a label or to the order shows up in both
 * places.
 */
import type { CorporateTransferVerify } from '../../../../api/account/corporateTransfer';
import { readText, trimmed } from '../../../../api/core/fields';

export const TRANSFER_REMARK = '打款验证';

/**
 * Gives an empty list if there is no payer at all. A payer with blank fields still gives all five
 * rows.
 */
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

export const payeeRows = ({ payee }: CorporateTransferVerify): [label: string, value: unknown][] =>
  payee
    ? [
        ['户名', payee.payee_name],
        ['开户银行', payee.payee_bank],
        ['账号', payee.payee_card],
        ['联行号', payee.payee_cnaps],
      ]
    : [];

/** Whether the server has sent the account from which the company has to pay. */
export const isPayerKnown = ({ payer }: CorporateTransferVerify): boolean =>
  [payer?.payer_name, payer?.payer_bank, payer?.payer_branch, payer?.payer_card].some((value) => trimmed(value) !== '');

const toLines = (rows: [string, unknown][]) => rows.map(([label, value]) => `${label}：${readText(value)}`);

/** Returns the transfer's data as text, which the user can paste into a banking app. */
export function buildCopyAllText(transfer: CorporateTransferVerify): string {
  const payer = payerRows(transfer);
  // The payer's section, with its heading and the blank line after it, is left out as a whole if
  // there are no rows. An empty remark from the server is kept, because ?? replaces only null and
  // undefined.
  return [
    ...(payer.length > 0 ? ['—— 您的打款账户（请从这里转出） ——', ...toLines(payer), ''] : []),
    `打款金额（元）：${readText(transfer.verify_amount)}`,
    `建议备注/附言：${transfer.transfer_remark ?? TRANSFER_REMARK}`,
    '',
    '—— 收款账户（请转到这里） ——',
    ...toLines(payeeRows(transfer)),
  ].join('\n');
}
