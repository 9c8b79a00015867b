import { scriptValue } from '#/components/web/scriptValue';
import { AMAP_KEY, AMAP_SCRIPT, AMAP_SECURITY_CODE } from '#/services/platform/buildConfig';

interface MapPage {
  title: string;
  version: string;
  plugins: string[];
  /** Runs when `AMap` is there. An element with the id "map" fills the page. */
  script: string;
  key?: string;
  securityCode?: string;
}

/** A page with a map, for `ForeignPage`. */
export const mapPage = ({
  title,
  version,
  plugins,
  script,
  key = AMAP_KEY,
  securityCode = AMAP_SECURITY_CODE,
}: MapPage): string => `<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
<title>${title}</title>
<style>html, body, #map { width: 100%; height: 100%; margin: 0; }</style>
<script>window._AMapSecurityConfig = { securityJsCode: ${scriptValue(securityCode)} };</script>
<script src="${AMAP_SCRIPT}?v=${version}&plugin=${plugins.map((name) => `AMap.${name}`).join(',')}&key=${encodeURIComponent(key)}"></script>
</head>
<body>
<div id="map"></div>
<script>${script}</script>
</body>
</html>`;
