/*
 * Runs `readPastedAddress` on whole pasted texts and compares the complete result, so a change to
 * one pattern shows up in the fields it wasn't meant to touch. The phone number is taken out first
 * and leaves a mark, then labels go, then the region is cut out, and the receiver is looked for in
 * what remains. `detail` is whatever is left after that, which is why a wrongly chosen name or
 * region usually breaks two fields of a row. The rows use the app's own `chinaRegionData`, so
 * their region names depend on that table as well as on the patterns.
 */
import { chinaRegionData } from '../../services/location/chinaRegionData';
import { readPastedAddress } from './pastedAddress';

// Rows that look alike often guard opposite sides of one rule, so keep both when changing a
// pattern. In "文一西路86 13812345678" the 86 stays in the street, because a country code without a
// plus needs a hyphen, as in "86-13812345678". A landline is removed when the text also has a
// mobile number, but "李四 0851-85551234 花街村8号" has none, so the number stays in `detail`. In
// "石板镇花街村3组李四 13812345678" the word before the phone mark ends in 李四 right after "3组", so 李四
// becomes the receiver and is cut from the street.
test.each([
  [
    '李四 13912345678 贵州省贵阳市南明区中华南路1号',
    {
      receiver: '李四',
      mobile: '13912345678',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: '中华南路1号',
    },
  ],
  [
    '上海市浦东新区世纪大道100号 李四 13912345678',
    {
      receiver: '李四',
      mobile: '13912345678',
      province: '上海',
      city: '上海',
      district: '浦东新',
      detail: '世纪大道100号',
    },
  ],
  [
    '收货人：张三\n手机号码：13812345678\n所在地区：广西壮族自治区 南宁市 青秀区\n详细地址：民族大道 88 号 3 栋',
    {
      receiver: '张三',
      mobile: '13812345678',
      province: '广西壮族',
      city: '南宁',
      district: '青秀',
      detail: '民族大道 88 号 3 栋',
    },
  ],
  [
    '收货人: 李路\n手机号码: 13812345678\n所在地区: 浙江省杭州市西湖区\n详细地址: 文三路1号',
    { receiver: '李路', mobile: '13812345678', province: '浙江', city: '杭州', district: '西湖', detail: '文三路1号' },
  ],
  [
    '联系人：陈苑\n联系电话：13812345678\n地址：浙江省杭州市西湖区文三路1号',
    { receiver: '陈苑', mobile: '13812345678', province: '浙江', city: '杭州', district: '西湖', detail: '文三路1号' },
  ],
  [
    '收货人信息\n李丰收\n13812345678\n浙江省杭州市西湖区文三路1号',
    {
      receiver: '李丰收',
      mobile: '13812345678',
      province: '浙江',
      city: '杭州',
      district: '西湖',
      detail: '文三路1号',
    },
  ],
  [
    '收货人信息\n收件人名称：李路\n电话：13812345678\n地址：浙江省杭州市西湖区文三路1号',
    { receiver: '李路', mobile: '13812345678', province: '浙江', city: '杭州', district: '西湖', detail: '文三路1号' },
  ],
  [
    '浙江省杭州市西湖区文三路1号（李四收）13812345678',
    { receiver: '李四', mobile: '13812345678', province: '浙江', city: '杭州', district: '西湖', detail: '文三路1号' },
  ],
  [
    '浙江杭州西湖区文三路100号王芳收 139 1234 5678',
    {
      receiver: '王芳',
      mobile: '13912345678',
      province: '浙江',
      city: '杭州',
      district: '西湖',
      detail: '文三路100号',
    },
  ],
  [
    '你好，寄到吉林市船营区北京路 8 号，张伟，+86 13712345678',
    {
      receiver: '张伟',
      mobile: '13712345678',
      province: '吉林',
      city: '吉林',
      district: '船营',
      detail: '你好，寄到 北京路 8 号',
    },
  ],
  [
    '13712345678 贵阳市南明区绿地中央广场3栋',
    { mobile: '13712345678', province: '贵州', city: '贵阳', district: '南明', detail: '绿地中央广场3栋' },
  ],
  ['福建省连江县凤城镇8号', { province: '福建', city: '福州', district: '连江', detail: '凤城镇8号' }],
  ['湖南省长沙县开元路8号', { province: '湖南', city: '长沙', district: '长沙', detail: '开元路8号' }],
  ['江苏无锡县前街8号', { province: '江苏', city: '无锡', detail: '县前街8号' }],
  ['河北省石家庄市赵县永通路8号', { province: '河北', city: '石家庄', district: '赵县', detail: '永通路8号' }],
  ['沧县朝阳路8号', { province: '河北', city: '沧州', district: '沧县', detail: '朝阳路8号' }],
  ['四川峨眉山市名山路1号', { province: '四川', city: '乐山', district: '峨眉山', detail: '名山路1号' }],
  [
    '贵州省黔南州都匀市剑江中路1号',
    { province: '贵州', city: '黔南布依族苗族自治州', district: '都匀', detail: '剑江中路1号' },
  ],
  [
    '西双版纳州 景洪市 勐海路1号',
    { province: '云南', city: '西双版纳傣族自治州', district: '景洪', detail: '勐海路1号' },
  ],
  ['峨眉山市名山路1号', { province: '四川', city: '乐山', district: '峨眉山', detail: '名山路1号' }],
  ['定安县定城镇1号', { province: '海南', city: '定安县', detail: '定城镇1号' }],
  ['浦东区世纪大道1号', { province: '上海', city: '上海', district: '浦东', detail: '世纪大道1号' }],
  ['北戴河区海宁路1号', { province: '河北', city: '秦皇岛', district: '北戴河', detail: '海宁路1号' }],
  ['重庆石柱县都督大道1号', { province: '重庆', city: '重庆', district: '石柱土家族自治县', detail: '都督大道1号' }],
  ['广西 桂林 恭城 拱辰街1号', { province: '广西', city: '桂林', district: '恭城瑶族自治县', detail: '拱辰街1号' }],
  ['北京市市辖区东城区东单1号', { province: '北京', city: '北京', district: '东城', detail: '东单1号' }],
  [
    '贵州省贵阳市南明区贵州省贵阳市南明区贵阳市第一人民医院',
    { province: '贵州', city: '贵阳', district: '南明', detail: '贵阳市第一人民医院' },
  ],
  ['深圳南山大道1号', { province: '广东', city: '深圳', detail: '南山大道1号' }],
  ['吉林省吉林大街1号', { province: '吉林', detail: '吉林大街1号' }],
  ['南京西路1号', { detail: '南京西路1号' }],
  ['花果园中区1号', { detail: '花果园中区1号' }],
  ['花果园 中区1号 贵阳市', { receiver: '花果园', province: '贵州', city: '贵阳', detail: '中区1号' }],
  [
    '山东单县羊汤馆 13812345678 贵阳市中华南路1号',
    { mobile: '13812345678', province: '贵州', city: '贵阳', detail: '山东单县羊汤馆 中华南路1号' },
  ],
  [
    '收货人：山东单县羊汤馆\n地址：贵阳市中华南路1号',
    { receiver: '山东单县羊汤馆', province: '贵州', city: '贵阳', detail: '中华南路1号' },
  ],
  [
    '收件人：李四 贵阳市中华南路1号 寄件人：张三 广东省广州市天河区1号',
    {
      receiver: '李四',
      province: '贵州',
      city: '贵阳',
      detail: '中华南路1号 寄件人：张三 广东省广州市天河区1号',
    },
  ],
  [
    '收件人：李四 贵阳市花果园 寄件人：张三 广东省广州市天河区体育西路',
    { receiver: '李四', province: '贵州', city: '贵阳', detail: '花果园 寄件人：张三 广东省广州市天河区体育西路' },
  ],
  [
    '李四 贵阳市南明区和平小区 广东省广州市天河区体育西路',
    {
      receiver: '李四',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: '和平小区 广东省广州市天河区体育西路',
    },
  ],
  [
    '单县羊汤馆 13812345678 贵阳市南明区花果园',
    {
      receiver: '花果园',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: '单县羊汤馆',
    },
  ],
  ['高新区长岭南路1号，贵阳市', { province: '贵州', city: '贵阳', detail: '高新区长岭南路1号' }],
  ['吉林'.repeat(40), { province: '吉林', city: '吉林' }],
  ['朝阳区华联超市对面', { district: '朝阳', detail: '华联超市对面' }],
  [
    '联系人:张三\n联系方式:+86 138 1234 5678\n联系地址:贵阳市南明区中华南路1号',
    {
      receiver: '张三',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: '中华南路1号',
    },
  ],
  [
    '收货信息：张三，86-13812345678，浙江省 杭州市 余杭区 五常街道 文一西路969号',
    {
      receiver: '张三',
      mobile: '13812345678',
      province: '浙江',
      city: '杭州',
      district: '余杭',
      detail: '五常街道 文一西路969号',
    },
  ],
  [
    '浙江省杭州市余杭区文一西路86 13812345678',
    { mobile: '13812345678', province: '浙江', city: '杭州', district: '余杭', detail: '文一西路86' },
  ],
  ['手机:13712345678 联系电话:王小明', { receiver: '王小明', mobile: '13712345678' }],
  [
    '郭富城 13712345678 贵阳市南明区中华南路1号',
    {
      receiver: '郭富城',
      mobile: '13712345678',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: '中华南路1号',
    },
  ],
  ['世纪花园 13712345678 张三', { receiver: '张三', mobile: '13712345678', detail: '世纪花园' }],
  [
    '阳光城 13712345678 张三 贵阳市南明区',
    { receiver: '张三', mobile: '13712345678', province: '贵州', city: '贵阳', district: '南明', detail: '阳光城' },
  ],
  ['王小明，13712345678', { receiver: '王小明', mobile: '13712345678' }],
  [
    '张三(先生) 13812345678 贵州省贵阳市云岩区中山东路1号',
    {
      receiver: '张三',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '云岩',
      detail: '中山东路1号',
    },
  ],
  [
    '贵州省贵阳市云岩区中华北路电话局宿舍3栋 张（女士） 13812345678',
    {
      receiver: '张女士',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '云岩',
      detail: '中华北路电话局宿舍3栋',
    },
  ],
  [
    '新疆喀什地区莎车县古勒巴格路 阿不都热依木·买买提 13812345678',
    {
      receiver: '阿不都热依木·买买提',
      mobile: '13812345678',
      province: '新疆',
      city: '喀什',
      district: '莎车',
      detail: '古勒巴格路',
    },
  ],
  [
    '贵阳市南明区花果园M区3栋1单元1202 13812345678',
    { mobile: '13812345678', province: '贵州', city: '贵阳', district: '南明', detail: '花果园M区3栋1单元1202' },
  ],
  [
    '贵阳市南明区花果园A区 13812345678',
    { mobile: '13812345678', province: '贵州', city: '贵阳', district: '南明', detail: '花果园A区' },
  ],
  [
    '王芳Lily 13812345678 贵阳市南明区中华南路8号',
    {
      receiver: '王芳',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: 'Lily 中华南路8号',
    },
  ],
  [
    '张三 贵阳市南明区中华南路8号菜鸟驿站 13812345678',
    {
      receiver: '张三',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '南明',
      detail: '中华南路8号菜鸟驿站',
    },
  ],
  [
    '贵阳市花溪区石板镇花街村3组李四 13812345678',
    {
      receiver: '李四',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '花溪',
      detail: '石板镇花街村3组',
    },
  ],
  ['花街村3组村委会 13812345678 张库', { receiver: '张库', mobile: '13812345678', detail: '花街村3组村委会' }],
  ['花街村5社村口 13812345678 李四', { receiver: '李四', mobile: '13812345678', detail: '花街村5社村口' }],
  ['花街村8队村部 13812345678 李四', { receiver: '李四', mobile: '13812345678', detail: '花街村8队村部' }],
  [
    '李四 13812345678/0851-85551234 花街村8号601202 邮编：550025',
    { receiver: '李四', mobile: '13812345678', detail: '花街村8号601202' },
  ],
  ['李四 电話：13812345678 花街村8号', { receiver: '李四', mobile: '13812345678', detail: '花街村8号' }],
  ['李四 0851-85551234 花街村8号', { receiver: '李四', detail: '0851-85551234 花街村8号' }],
  [
    '贵阳市云岩区保利·溪湖3栋501，张三',
    { receiver: '张三', province: '贵州', city: '贵阳', district: '云岩', detail: '保利·溪湖3栋501' },
  ],
  [
    '【收件人】张三\n【电话号码】13812345678\n【地址】中国贵州省贵阳市云岩区中山东路1号',
    {
      receiver: '张三',
      mobile: '13812345678',
      province: '贵州',
      city: '贵阳',
      district: '云岩',
      detail: '中山东路1号',
    },
  ],
  ['中国贵州省贵阳市云岩区中山东路1号', { province: '贵州', city: '贵阳', district: '云岩', detail: '中山东路1号' }],
  ['Room 1202, Tower B', { detail: 'Room 1202, Tower B' }],
  ['嗨', {}],
])('a pasted "%s" is taken apart', (text, expected) => {
  // `toEqual` ignores keys whose value is undefined. This matters because the result has `mobile`
  // and `receiver` keys even when nothing was found, so `toStrictEqual` would fail rows that leave
  // them out. A key missing from a row still asserts something: any defined value there fails the
  // test. For `detail`, 嗨 expects none, because without a province or a word like 路 or 村 the text
  // needs at least 6 characters, and it has 1. "Room 1202, Tower B" has 18 and is kept. Once a
  // province is found, any remaining text counts, so the repeated 吉林 must leave nothing over.
  expect(readPastedAddress(text, chinaRegionData)).toEqual(expected);
});
