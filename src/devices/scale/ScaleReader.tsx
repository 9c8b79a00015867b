import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { bluetoothSerialPort } from '#/devices/bluetooth/bluetoothSerialPort';
import { scaleVendors } from '#/devices/scale/scaleFrames';
import { keepLine, listenToScale, type ScaleLine } from '#/devices/scale/scaleLine';
import { processError } from '#/services/diagnostics/crashReport';
import { trackEvent } from '#/services/diagnostics/usageTracking';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The shortest time between two updates of the screen, as some scales send continuously. */
const PAUSE = 100;

interface Props {
  /** Receives each new stable weight. If it returns true, the same weight is sent again while it stays on the scale. */
  onData?: (weight: number, unit: string) => boolean | void;
}

/** Reads the user's scale while the screen around it is in front. */
export function ScaleReader({ onData }: Props) {
  const navigation = useContext(NavigationContext);
  const { scale, scaleType, enableScale } = useSession(({ preferences }) => preferences);
  const taken = useRef('');

  const take = useEffectEvent((frame: string) => {
    if (navigation && !navigation.isFocused()) return;
    const reading = scaleVendors.find(({ manufacturer }) => manufacturer === scaleType)?.read(frame);
    if (!reading || frame === taken.current || !onData) return;
    if (reading.kind === 'overload') {
      taken.current = frame;
      Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '超重' }));
    } else if (!onData(reading.weight, reading.unit)) taken.current = frame;
  });

  return enableScale ? <BluetoothReader id={scale.id} type={scaleType} onData={(frame) => take(frame)} /> : null;
}

/** Passes on the first frame of a burst at once, then the last one of each pause. */
function thinned(handle: (frame: string) => void) {
  let latest: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const next = () => {
    timer = undefined;
    if (latest === undefined) return;
    const frame = latest;
    latest = undefined;
    timer = setTimeout(next, PAUSE);
    handle(frame);
  };
  return {
    take(frame: string) {
      latest = frame;
      if (!timer) next();
    },
    stop: () => clearTimeout(timer),
  };
}

const tellConnection = (isConnected: boolean) =>
  isConnected
    ? Toast.success($t({ defaultMessage: '蓝牙秤已重新连接' }))
    : Toast.info($t({ defaultMessage: '蓝牙秤已断开，正在重新连接' }));

interface ReaderProps {
  id: string;
  type: string;
  onData: (frame: string) => void;
}

/** Keeps the scale connected while it is mounted. */
function BluetoothReader({ id, type, onData }: ReaderProps) {
  const hear = useEffectEvent((frame: string) => onData(frame));

  const open = useEffectEvent(() => {
    processError(new Error('蓝牙秤连接'), '蓝牙秤', { type });
    if (!id) return;
    void trackEvent({ category: '访问硬件', action: '蓝牙秤连接', name: type });
    const frames = thinned(hear);
    const lines: ScaleLine[] = [];
    let isGone = false;
    const tellFailure = (error: unknown) => {
      console.warn(error);
      if (!isGone) Modal.error($t({ defaultMessage: '连接蓝牙设备失败，请稍后再试' }));
    };
    const start = async () => {
      // Whoever refuses Bluetooth isn't asked again by `keepLine` every few seconds.
      await bluetoothSerialPort.switchOn();
      // A scale that is still switched off is connected by `keepLine` once it is on.
      await bluetoothSerialPort.stay(id).catch(tellFailure);
      if (isGone) return bluetoothSerialPort.leave(id);
      const line = await listenToScale(id, type, frames.take);
      if (isGone) line.remove();
      else lines.push(line, keepLine(id, tellConnection));
    };
    start().catch(tellFailure);
    return () => {
      isGone = true;
      frames.stop();
      for (const line of lines) line.remove();
      bluetoothSerialPort.leave(id);
    };
  });
  useEffect(() => open(), []);
  return null;
}
