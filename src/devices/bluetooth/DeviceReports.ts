import { Listeners } from '#/devices/bluetooth/platform';

/** Splits the data of a device into reports at the delimiter. Without a delimiter the data waits until it is read. */
export class DeviceReports {
  readonly listeners = new Listeners<string>();
  delimiter = '';
  private buffer = '';

  receive(text: string): void {
    this.buffer += text;
    if (!this.delimiter) return;
    const reports = this.buffer.split(this.delimiter);
    this.buffer = reports.pop() ?? '';
    for (const report of reports) this.listeners.emit(report);
  }

  take(): string {
    const all = this.buffer;
    this.buffer = '';
    return all;
  }
}
