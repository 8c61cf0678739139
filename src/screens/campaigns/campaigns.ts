import { apiService } from '../../api/ApiService';
import { loadTalentCatalogActiveCutOne, loadTalentCatalogActiveGroupBuy } from '../../services/campaigns/activeOrders';

/**
 * The two kinds of campaigns, with their requests and texts. In a 拼团, friends buy together. In a 砍一刀, they help to
 * lower the price.
 */
export const CAMPAIGNS = {
  groupBuy: {
    variant: 'groupBuy',
    name: '拼团',
    accent: 'coral',
    loadProducts: apiService.getTalentGroupBuyProducts,
    loadOwnOrders: apiService.getMyTalentGroupBuyOrders,
    createOrder: apiService.createTalentGroupBuyOrder,
    loadActiveOrders: loadTalentCatalogActiveGroupBuy,
    idleHint: '未参加 · 可立即发起',
  },
  cutOne: {
    variant: 'cutOne',
    name: '砍一刀',
    accent: 'rose',
    loadProducts: apiService.getTalentCutOneProducts,
    loadOwnOrders: apiService.getMyTalentCutOneOrders,
    createOrder: apiService.createTalentCutOneOrder,
    loadActiveOrders: loadTalentCatalogActiveCutOne,
    idleHint: '未发起 · 可立即砍一刀',
  },
} as const;

export type Campaign = (typeof CAMPAIGNS)[keyof typeof CAMPAIGNS];
