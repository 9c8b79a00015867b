import { Listeners } from '#/devices/bluetooth/platform';

/** Cuts what a device sends into reports, each time the delimiter has arrived; without one it waits to be read. */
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
