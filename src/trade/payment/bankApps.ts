/** The beginnings of addresses that open the app of a bank or payment service. */
const banks: Record<string, string[]> = {
  中国建设银行: ['mbspay://', 'com.ccb.ccbdemo://', 'ccbapp://'],
  中国工商银行: ['com.icbc.iphoneclient://', 'com.icbc.androidclient://'],
  支付宝: ['alipays://', 'alipay://'],
};

/** Returns the bank whose app an address opens. */
export const bankOfApp = (url: string): string | undefined =>
  Object.keys(banks).find((bank) => banks[bank]!.some((scheme) => url.startsWith(scheme)));
