/*
 * Provides links that open sample documents for the papers an applicant has to upload. The
 * declaration is fixed text, the authorization letter is filled in from its props, and a
 * qualification shows a picture named by the server. All of them hand their content to
 * `TemplateLink`.
 */
import { StyleSheet } from 'react-native';

import { getQualificationTemplateImageUrl, type CategoryQualification } from '../../../api/mall/categories';
import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { radius } from '../../../components/tokens';
import { TemplateBox, TemplateLink } from '../common/documents/TemplateLink';
import type { Holder } from './applicationBody';

/**
 * Marks a place to be filled in by hand, and also replaces a name that is not known yet in the
 * authorization letter.
 */
const BLANK = '__________';

const DECLARATION = `【申明内容参考】

本人/本单位（姓名/单位名称）${BLANK}，身份证号/统一社会信用代码${BLANK}，现申请以店铺商家身份入驻平台。

本人声明：本人为认证达人身份。根据平台规则，法人不得以认证达人身份提交进件；本人已知晓并同意，本次申请以店铺商家身份入驻，与认证达人身份及权益区分处理。

特此声明。

签字：${BLANK}  日期：${BLANK}`;

export const DeclarationTemplateLink = () => (
  <TemplateLink linkLabel="查看范本" title="《认证达人入驻店铺申明》范本">
    <AppText color="textSoft">
      根据平台要求，法人不得以认证达人身份提交进件。若需入驻平台，请手写或打印以下申明并签字后拍照上传。
    </AppText>
    <TemplateBox>
      <AppText selectable>{DECLARATION}</AppText>
    </TemplateBox>
  </TemplateLink>
);

/**
 * Uses the device's local date. `getMonth` counts from 0, so March arrives as 2 and needs the
 * added 1. Neither month nor day is padded with a zero.
 */
function formatToday(): string {
  const now = new Date();
  return `${now.getFullYear()}年${now.getMonth() + 1}月${now.getDate()}日`;
}

/** A link that opens a sample of the letter in which a company authorizes the applicant. Known names are filled in. */
export const AuthorizationLetterTemplateLink = ({ subjectName, holder }: { subjectName: string; holder?: Holder }) => (
  <TemplateLink linkLabel="授权书范本" title="授权书范本">
    <TemplateBox>
      <AppText kind="title" center>
        授 权 书
      </AppText>
      <AppText selectable>
        {subjectName || BLANK}（以下简称“授权方”）授权委托{'\n\n'}
        <AppText strong>{holder?.realName || BLANK}</AppText>（身份证号：
        <AppText strong>{holder ? holder.idCard : BLANK}</AppText>）{'\n\n'}
        代表授权方办理入驻Lumora平台相关事宜，包括但不限于资料提交、信息确认及后续变更等。授权方对受托人在授权范围内所实施的行为予以认可。
        {`\n\n特此授权。\n\n（授权方盖章）\n日期：${formatToday()}`}
      </AppText>
    </TemplateBox>
  </TemplateLink>
);

/**
 * Checks the address before drawing: without one the user gets a message in place of an empty
 * picture frame.
 */
export function QualificationTemplateLink({ license_name, template_image }: CategoryQualification) {
  const uri = getQualificationTemplateImageUrl(template_image);
  return (
    <TemplateLink linkLabel="查看范本样式" title={`${license_name} 范本样式`}>
      {uri ? (
        <Picture uri={uri} fit="contain" label={license_name} style={styles.picture} />
      ) : (
        <AppText color="danger">当前资质未配置有效的范本图片地址（请检查后端返回的 template_image 字段）</AppText>
      )}
    </TemplateLink>
  );
}

/**
 * The height is fixed because a remote picture brings no size to the layout; `contain` then fits
 * the whole sample inside it.
 */
const styles = StyleSheet.create({ picture: { height: 320, borderRadius: radius.m } });
