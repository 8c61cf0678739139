import { colors } from '../../../components/tokens';

/**
 * Web page on which the user writes a signature. It reports the result to the app as JSON: `sig` with the image as a
 * data URL, or `err` with a message for the user.
 */
export const SIGN_PAD_PAGE = `<!DOCTYPE html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<style>
  * { box-sizing: border-box; margin: 0; }
  /* Keep the background white in dark mode and high-contrast mode: the signature is drawn in black. */
  html { color-scheme: only light; }
  #area { forced-color-adjust: none; }
  html, body { height: 100%; overflow: hidden; background: ${colors.homeBackground}; }
  body { display: flex; flex-direction: column; gap: 10px; padding: 8px; font-family: system-ui, sans-serif; user-select: none; -webkit-user-select: none; }
  #area { position: relative; flex: 1; min-height: 0; overflow: hidden; border: 1px solid ${colors.lineStrong}; border-radius: 14px; background: ${colors.card}; touch-action: none; }
  canvas { position: absolute; inset: 0; width: 100%; height: 100%; }
  #buttons { display: flex; gap: 10px; }
  button { flex: 1; height: 52px; border: 0; border-radius: 26px; font: 600 17px system-ui, sans-serif; color: ${colors.text}; background: ${colors.sunken}; }
  #confirm { color: ${colors.onAccent}; background: ${colors.success}; }
</style>
</head>
<body>
<div id="area"><canvas id="pad" aria-label="签名区域"></canvas></div>
<div id="buttons"><button id="clear">清除</button><button id="confirm">确认签名</button></div>
<script>
(function () {
  var area = document.getElementById('area');
  var pad = document.getElementById('pad');
  var pen = pad.getContext('2d');
  var ratio = Math.min(window.devicePixelRatio || 1, 2);
  var isDrawing = false;

  function say(message) { window.ReactNativeWebView.postMessage(JSON.stringify(message)); }

  // Setting the size of the canvas deletes the signature, so do this only if the size has changed. The browser also
  // calls this function when its address bar appears or disappears. While the page is hidden, its size is 0.
  function fit() {
    var width = Math.floor(area.clientWidth * ratio);
    var height = Math.floor(area.clientHeight * ratio);
    if (!width || !height || (pad.width === width && pad.height === height)) return;
    pad.width = width;
    pad.height = height;
    pen.scale(ratio, ratio);
    pen.strokeStyle = '#111827';
    pen.lineWidth = 2.5;
    pen.lineCap = pen.lineJoin = 'round';
  }
  fit();
  window.addEventListener('resize', fit);
  // If the page loads before it has a size, browsers may send no resize event. Old Android web views have no
  // ResizeObserver.
  if (window.ResizeObserver) new ResizeObserver(fit).observe(area);

  function begin(point) {
    var box = pad.getBoundingClientRect();
    isDrawing = true;
    pen.beginPath();
    pen.moveTo(point.clientX - box.left, point.clientY - box.top);
  }
  function draw(point) {
    if (!isDrawing) return;
    var box = pad.getBoundingClientRect();
    pen.lineTo(point.clientX - box.left, point.clientY - box.top);
    pen.stroke();
  }
  function end() { isDrawing = false; }

  function touch(handle) {
    return function (event) {
      event.preventDefault();
      handle(event.touches[0]);
    };
  }
  pad.addEventListener('touchstart', touch(begin), { passive: false });
  pad.addEventListener('touchmove', touch(draw), { passive: false });
  pad.addEventListener('touchend', touch(end), { passive: false });
  pad.addEventListener('touchcancel', end);
  pad.addEventListener('mousedown', begin);
  pad.addEventListener('mousemove', function (event) { if (event.buttons === 1) draw(event); });
  window.addEventListener('mouseup', end);

  function isEmpty() {
    var points = pen.getImageData(0, 0, pad.width, pad.height).data;
    for (var alpha = 3; alpha < points.length; alpha += 4) if (points[alpha] !== 0) return false;
    return true;
  }
  document.getElementById('clear').onclick = function () { pen.clearRect(0, 0, pad.width, pad.height); };
  document.getElementById('confirm').onclick = function () {
    try {
      if (isEmpty()) say({ type: 'err', message: '请先签名' });
      else say({ type: 'sig', base64: pad.toDataURL('image/png') });
    } catch (error) {
      say({ type: 'err', message: String(error.message || error) });
    }
  };
})();
</script>
</body>
</html>`;
