import type { ApiService } from '../../src/api/ApiService';
import type * as categories from '../../src/api/mall/categories';
import type * as materials from '../../src/api/mall/materials';
import type * as merchantGoods from '../../src/api/mall/merchantGoods';
import type * as merchantMall from '../../src/api/mall/merchantMall';
import type * as shopGoods from '../../src/api/mall/shopGoods';

type Operations = Omit<ApiService, 'httpClient' | 'request' | 'generateRequestId'> &
  Omit<typeof categories, 'getQualificationTemplateImageUrl'> &
  typeof materials &
  typeof merchantGoods &
  typeof merchantMall &
  typeof shopGoods;

/** The arguments of a typical call; what leaves as method, host, path and query; the body. */
type Call<Operation> = Operation extends (...args: infer Args) => unknown
  ? [args: Args, request: string, body?: unknown]
  : never;

/** A row for every operation: one without a row doesn't compile. */
export type CallTable = { [Name in keyof Operations]: Call<Operations[Name]> };
