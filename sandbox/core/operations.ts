import type { ApiService } from '../../src/api/ApiService';
import type * as categories from '../../src/api/mall/categories';
import type * as materials from '../../src/api/mall/materials';
import type * as merchantGoods from '../../src/api/mall/merchantGoods';
import type * as merchantMall from '../../src/api/mall/merchantMall';
import type * as shopGoods from '../../src/api/mall/shopGoods';
import type { Reply } from './replies';

/** All operations of the app's API client, by name. */
export type Operations = Omit<ApiService, 'httpClient' | 'request' | 'generateRequestId'> &
  Omit<typeof categories, 'getQualificationTemplateImageUrl'> &
  typeof materials &
  typeof merchantGoods &
  typeof merchantMall &
  typeof shopGoods;

/** The result that the API client expects from an operation, or a `Reply` with its own status. */
export type OperationReply<Name extends keyof Operations> = Reply | Awaited<ReturnType<Operations[Name]>>;
