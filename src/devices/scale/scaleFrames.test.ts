import { type Reading, scaleVendors } from '#/devices/scale/scaleFrames';

const stable = String.fromCharCode(0x48);
const kg = (weight: number): Reading => ({ kind: 'weight', weight, unit: 'kg' });

test.each<[make: string, report: string, reading: Reading | undefined]>([
  ['台衡', 'ST,GS,+  1.234kg\r\n', kg(1.234)],
  ['台衡', 'noiseST,GS,   1.234kg', kg(1.234)],
  ['青松柏', 'ST,GS,-  0.500kg', kg(-0.5)],
  ['台衡', 'US,GS,+  1.234kg', undefined],
  ['台衡', 'OL,GS,+--------kg'.slice(0, 16), { kind: 'overload' }],
  ['台衡', 'ST,GS,+  1.x34kg', undefined],
  ['台衡', 'ST,GS,+   0x10kg', undefined],
  ['台衡', 'ST,GS,+    1e3kg', undefined],
  ['台衡', 'ST,GS,+  850.5 g', kg(0.8505)],
  ['台衡', 'ST,GS,+  2.205lb', kg(1.0002)],
  ['台衡', '', undefined],
  ['智崎', `\x01\x02  1.234kg${stable}   `, kg(1.234)],
  ['智崎', `\x01-  0.300kg${stable}   `, kg(-0.3)],
  ['智崎', '\x01\x02  1.234kg@   ', undefined],
  ['智崎', `\x01\x02  1.?34kg${stable}   `, undefined],
])('%s reads %j', (make, report, reading) => {
  expect(scaleVendors.find(({ manufacturer }) => manufacturer === make)?.read(report)).toEqual(reading);
});
