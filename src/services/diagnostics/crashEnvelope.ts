/** One call of a stack, in the names of the crash-report service. */
interface Frame {
  function?: string;
  filename: string;
  lineno: number;
  colno: number;
}

/** Matches a line of a stack from V8 and Hermes ("at name (file:1:2)") or Safari and Firefox ("name@file:1:2"). */
const CALL = /^\s*(?:at (?:(.+?) \()?|(.*?)@)(?:address at )?(\S+?):(\d+):(\d+)\)?$/;

/** The outermost call comes first. */
export const framesOf = (stack = ''): Frame[] =>
  stack
    .split('\n')
    .flatMap((line) => {
      const [, named, called, filename, lineno, colno] = CALL.exec(line) ?? [];
      return filename
        ? [{ function: named || called || undefined, filename, lineno: Number(lineno), colno: Number(colno) }]
        : [];
    })
    .reverse();

/** Returns the address that reports are sent to, read from "https://public-key@host/project". */
export function intakeOf(dsn: string): string | undefined {
  const [, scheme, key, place, project] = /^(https?:\/\/)(\w+)@(.+)\/(\w+)$/.exec(dsn) ?? [];
  return key && `${scheme}${place}/api/${project}/envelope/?sentry_key=${key}&sentry_version=7`;
}

/**
 * Returns the report in the form of the service: a line about the envelope, a line about its one item, and the item.
 */
export const inEnvelope = (event: { event_id: string }): string =>
  [{ event_id: event.event_id, sent_at: new Date().toISOString() }, { type: 'event' }, event]
    .map((line) => JSON.stringify(line))
    .join('\n');
