import { useRef, useState } from 'react';
import { CompactModalTextInputItem } from '#/components/input/CompactInputItems';
import { Scanner } from '#/devices/scanner/Scanner';
import { $t } from '#/services/text/intl';

interface Props {
  /** The code that was taken last. */
  value: string;
  required?: boolean;
  /** Called with a scanned or typed code. */
  onCode: (code: string) => unknown;
}

/** The row of scan screens in which codes arrive: from the scanner, the camera or the keyboard. */
export function CodeEntry({ value, required, onCode }: Props) {
  const entersCode = useRef(false);
  const [scans, setScans] = useState(0);
  const scan = async (code: string) => {
    entersCode.current = false;
    setScans(scans + 1);
    await onCode(code);
  };
  return (
    <>
      <Scanner onSuccess={scan} isAskedFor={() => entersCode.current} />
      <CompactModalTextInputItem
        // A scan closes the dialog that asked for it.
        key={scans}
        required={required}
        title={$t({ defaultMessage: '条码' })}
        value={value}
        placeholder={$t({ defaultMessage: '请扫描条码' })}
        onChangeText={(code) => void (code.trim() && onCode(code.trim()))}
        onFocus={() => {
          entersCode.current = true;
        }}
        onBlur={() => {
          entersCode.current = false;
        }}
      />
    </>
  );
}
