/** A part of a paragraph that opens a page. */
interface AgreementLink {
  text: string;
  url: string;
}

export interface AgreementTable {
  /** In design units. */
  width: number;
  header: string[];
  rows: string[][];
}

export interface AgreementSection {
  heading: string;
  paragraphs: (string | AgreementLink)[];
  table?: AgreementTable;
}

/** Only the Chinese text is binding, so it is never translated. */
export const privacyAgreement: AgreementSection[] = [
  {
    heading: '引言',
    paragraphs: [
      'Tamblo零售（以下简称“本应用”）由Tamblo信息技术有限公司（以下简称“我们”）提供，供零售企业的员工及其批发客户处理门店业务。我们只在提供服务所必需的范围内处理您的个人信息。使用本应用前，请您阅读并理解本协议。',
    ],
  },
  {
    heading: '一、我们处理的个人信息',
    paragraphs: [
      '登录时，我们处理您的账套号、用户名或手机号以及密码，用于核实您的身份；密码不会保存在您的设备上。',
      '为保护账号安全，我们记录设备标识、设备名称、型号、系统版本和屏幕尺寸。',
      '您录入的单据、留言和图片保存在您所在企业的账套中，由您所在的企业管理。',
      '应用发生异常时，我们会收到错误信息与当时所在的页面，用于排查问题；其中不含您的密码和登录凭证。',
    ],
  },
  {
    heading: '二、设备权限',
    paragraphs: ['以下权限只在您使用相应功能时申请。拒绝授权不影响您使用其他功能，您也可以随时在系统设置中关闭。'],
    table: {
      width: 580,
      header: ['权限', '用途'],
      rows: [
        ['相机', '扫描条码，拍摄单据图片'],
        ['相册', '选择要上传的图片，保存图片'],
        ['位置', '选择附近的门店，搜索蓝牙设备'],
        ['蓝牙', '连接打印机和电子秤'],
        ['通知', '提醒您新的单据和留言'],
      ],
    },
  },
  {
    heading: '三、第三方服务',
    paragraphs: ['部分功能由第三方提供。我们只向其提供实现该功能所必需的信息。'],
    table: {
      width: 1620,
      header: ['服务', '使用场景', '处理的信息', '处理方式', '保存位置', '说明'],
      rows: [
        ['消息推送', '接收提醒', '设备标识、系统版本', '加密传输', '中华人民共和国境内', '退出登录后不再推送'],
        ['地图应用', '查看门店位置', '门店名称与坐标', '由您点击后打开', '您的设备', '是否定位由地图应用征得您的同意'],
        [
          '在线客服',
          '咨询问题',
          '姓名、手机号、账套与门店',
          '加密传输',
          '中华人民共和国境内',
          '仅在您打开在线客服时提供',
        ],
        [
          '企业应用',
          '打开企业自有应用',
          '姓名、角色、所属门店，以及您的登录凭证',
          '加密传输',
          '您所在企业指定的位置',
          '仅提供给您所在企业配置的应用',
        ],
      ],
    },
  },
  {
    heading: '四、您的权利',
    paragraphs: [
      '您可以在“设置”中查看和修改个人信息、修改密码或申请注销账号。您所在企业账套中的业务数据，请联系企业管理员查询、更正或删除。',
    ],
  },
  {
    heading: '五、联系我们',
    paragraphs: [
      '如您对本协议有任何疑问，请通过“设置”中的“联系客服”与我们联系。您也可以查阅以下法律全文：',
      // biome-ignore lint/plugin: the agreement exists in Chinese only.
      { text: '《中华人民共和国个人信息保护法》', url: 'https://www.gov.cn/xinwen/2021-08/20/content_5632486.htm' },
    ],
  },
];
