/*
 * Holds the two HTML texts that merchants get in place of, or in addition to, the consumers'
 * agreements.
 */
import type { Agreement } from '../../src/api/help/helpCentre';

/**
 * Replaces the consumers' text under the same key, user_agreement, when the platform is buz.
 */
export const MERCHANT_AGREEMENT: Agreement = {
  title: 'Lumora商家用户协议',
  updated_at: '2026-06-02 10:00:00',
  content: `
<p>本协议适用于在Lumora开店的商家和负责地区服务的代理商。</p>
<h2>一、入驻</h2><p>商家应提供真实、有效的营业执照和法人信息，资料变更后七日内更新。</p>
<h2>二、收款</h2><p>顾客在柜台扫码付款，款项按结算规则转入商家的结算账户。</p>
<h2>三、积分与分红</h2><p>商家设置的积分比决定每笔订单的分红权，每年可调整两次。</p>
<h2>四、退款</h2><p>商家应按约定处理顾客的退款请求，已发放的分红和佣金由平台相应扣回。</p>`,
};

export const SERVICE_TERMS: Agreement = {
  title: 'Lumora商家服务条款',
  updated_at: '2026-06-02 10:00:00',
  content: `
<h2>一、服务内容</h2><p>平台为商家提供收款、店铺展示、数据统计和营销工具。</p>
<h2>二、费用</h2><p>通道手续费以收款时显示的为准。</p>
<h2>三、服务变更</h2><p>重要变更会提前三十日通知。</p>`,
};
