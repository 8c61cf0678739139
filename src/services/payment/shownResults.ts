/** Orders whose result the consumer has seen; none of them is ever taken for the outcome of another payment. */
const shown = new Set<string>();

export const rememberResultShown = (orderNo: string) => void shown.add(orderNo.trim());

export const wasResultShown = (orderNo: string) => shown.has(orderNo.trim());
