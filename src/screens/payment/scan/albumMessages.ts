/*
 * Words the alerts for an album picture without a code and for one that couldn't be read,
 * mentioning barcodes where pictures can't be searched for them.
 */
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { canFindBarcodesInImages } from '../../../platform/media/codesInImage';

export const NO_CODE_MESSAGE =
  '未识别到二维码或条形码\n\n请确保：\n1. 图片中包含清晰的二维码或条形码\n2. 二维码没有被遮挡或模糊\n3. 图片格式为 JPG 或 PNG' +
  (canFindBarcodesInImages ? '' : '\n\n图片中的条形码暂不支持识别，请对准镜头扫描');

export const unreadableImageMessage = (error: unknown) =>
  `无法识别二维码\n\n错误：${getUserErrorMessage(error, '未知错误')}\n\n请检查：\n1. 图片中包含清晰的二维码或条形码\n2. 图片格式为 JPG 或 PNG\n3. 图片没有被损坏`;
