/** A picture of a product: its first character on the colour of its category. */
export function picture(name: string, category: string): string {
  const hue = (Number(category.slice(0, 2)) * 67 + Number(category.slice(2, 4) || 0) * 20) % 360;
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">` +
    `<rect width="100" height="100" fill="hsl(${hue},45%,82%)"/>` +
    `<text x="50" y="67" font-size="48" text-anchor="middle" fill="hsl(${hue},50%,30%)">${name[0]}</text></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}
