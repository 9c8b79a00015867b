import { bluetoothSerialPort } from '#/devices/bluetooth/bluetoothSerialPort';
import { scaleVendors } from '#/devices/scale/scaleFrames';

export interface ScaleLine {
  remove: () => void;
}

/** Requests the weight of a polled scale. */
const QUESTION = [27, 1, 1];
const POLL = 300;
const ANSWER_LENGTH = 15;

/** Requests the weight of a polled scale, but not while a printer is connected or the last answer is missing. */
function poll(id: string, onFrame: (frame: string) => void): ScaleLine {
  let isAsking = false;
  const ask = async () => {
    if (isAsking || !bluetoothSerialPort.leadsTo(id)) return;
    isAsking = true;
    try {
      const answer = await bluetoothSerialPort.ask(QUESTION);
      if (answer) onFrame(answer.slice(-ANSWER_LENGTH));
    } catch (error) {
      console.warn(error);
    } finally {
      isAsking = false;
    }
  };
  const timer = setInterval(ask, POLL);
  return { remove: () => clearInterval(timer) };
}

const CHECK = 3000;

/** Connects a scale again after it was switched off or out of reach, and reports both. It waits for print jobs. */
export function keepLine(id: string, tell: (isConnected: boolean) => void): ScaleLine {
  let isOver = false;
  let isLost = false;
  let timer: ReturnType<typeof setTimeout>;
  const report = (lost: boolean) => {
    if (lost !== isLost && !isOver) tell(!lost);
    isLost = lost;
  };
  const check = async () => {
    try {
      const isHeld = await bluetoothSerialPort.holds(id);
      if (isOver) return;
      if (!isHeld) {
        // If another device is connected, a print job has interrupted the connection.
        if (bluetoothSerialPort.leadsTo(id)) report(true);
        await bluetoothSerialPort.stay(id);
      }
      report(false);
    } catch {
      report(true);
    }
    if (!isOver) later();
  };
  const later = () => {
    timer = setTimeout(check, CHECK);
  };
  later();
  return {
    remove() {
      isOver = true;
      clearTimeout(timer);
    },
  };
}

/** Passes on the frames of the connected scale, both polled and continuous ones. */
export async function listenToScale(id: string, type: string, onFrame: (frame: string) => void): Promise<ScaleLine> {
  const isPolled = scaleVendors.find(({ manufacturer }) => manufacturer === type)?.polled;
  await bluetoothSerialPort.setDelimiter(isPolled ? '' : '\r\n');
  return isPolled
    ? poll(id, onFrame)
    : bluetoothSerialPort.addListener('data', (frame) => {
        if (bluetoothSerialPort.leadsTo(id)) onFrame(frame);
      });
}
