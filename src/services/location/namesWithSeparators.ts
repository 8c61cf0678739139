/**
 * City and district names that contain a character such as 市 or 镇, which usually ends a part of an address. Without
 * this list, the beginning of these names would be cut off.
 *
 * A test compares the list with `chinaRegionData`, which is too large to load when the app starts.
 */
export const NAMES_WITH_SEPARATORS = (
  '秦皇岛市经济技术开发区 肥乡区 柏乡县 平乡县 张家口市察北管理区 天镇县 武乡县 乡宁县 丰镇市 北镇市 西市区 二道区 二道江区 镇赉县 道里区 道外区 滴道区 镇江新区 镇海区 桐乡市 固镇县 ' +
  '蚌埠市高新技术开发区 蚌埠市经济开发区 宣城市经济开发区 沙县区 赣县区 东乡区 市中区 市南区 市北区 金乡县 上街区 红旗区 新乡县 新乡高新技术产业开发区 新乡经济技术开发区 辉县市 焦作城乡一体化示范区 ' +
  '镇平县 内乡县 社旗县 南阳市城乡一体化示范区 沙市区 宁乡市 湘乡市 安乡县 津市市 益阳市大通湖管理区 道县 通道侗族自治县 怀化市洪江管理区 梅县区 西乡塘区 道孚县 乡城县 清镇市 道真仡佬族苗族自治县 ' +
  '镇宁布依族苗族自治县 镇远县 镇雄县 镇沅彝族哈尼族拉祜族自治县 镇康县 西乡县 镇巴县 镇坪县 镇安县 镇原县 东乡族自治县 积石山保安族东乡族撒拉族自治县 新市区 旗津区 前镇区 旗山区 左镇区 平镇区 平镇市 ' +
  '镇江市 景德镇市 萍乡市 新乡市'
).split(' ');
