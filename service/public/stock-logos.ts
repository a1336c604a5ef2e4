/*
 * Answers a request for a logo with an SVG drawn on the spot, or with 404 unless the path ends in
 * a slash, one to five capitals and .jpeg.
 */
import type { ServerResponse } from 'node:http';

/** The first letter of a stock's symbol, on a color of its own. */
export function sendStockLogo(pathname: string, response: ServerResponse): void {
  const [, symbol = ''] = /\/([A-Z]{1,5})\.jpeg$/.exec(pathname) ?? [];
  if (!symbol) return void response.writeHead(404).end('No such logo');
  // A gives 65 * 47 = 3055, and 3055 % 360 is a hue of 175.
  const turn = [...symbol].reduce((sum, letter) => sum + letter.charCodeAt(0) * 47, 0) % 360;
  response.writeHead(200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=86400' });
  response.end(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><path fill="hsl(${turn} 45% 35%)" d="M0 0h40v40H0z"/>` +
      `<text x="20" y="28" fill="#fff" font-family="sans-serif" font-size="22" text-anchor="middle">${symbol[0]}</text></svg>`,
  );
}
