import { NativeModules, Platform } from 'react-native';
import { gbk } from '#/devices/printing/gbk';
import { $t } from '#/services/text/intl';

/** The printer inside some handheld terminals. */
interface BuiltInPrinter {
  write: (bytes: number[]) => Promise<void>;
}

export const hasBuiltInPaper = (): boolean => Platform.OS === 'android';

const printer = (): BuiltInPrinter | undefined => {
  const { SunMiPrinter } = NativeModules as { SunMiPrinter?: Partial<BuiltInPrinter> };
  return SunMiPrinter?.write ? (SunMiPrinter as BuiltInPrinter) : undefined;
};

export async function writeToBuiltIn(bytes: number[]): Promise<void> {
  const found = printer();
  if (!found) throw new Error($t({ defaultMessage: '应用配置异常' }));
  await found.write(bytes);
}

/** For slips that nobody has asked for: a device without a printer keeps silent. */
export async function sunmiPrint(text: string): Promise<void> {
  await printer()?.write(gbk(text));
}
