export async function createThumbnail(address: string): Promise<string> {
  const video = document.createElement('video');
  try {
    await new Promise((resolve, reject) => {
      // Request the video with CORS. Otherwise, the browser plays the video, but doesn't let the page read its frames.
      video.crossOrigin = 'anonymous';
      video.muted = true;
      video.preload = 'auto';
      video.addEventListener('loadeddata', resolve);
      video.addEventListener('error', () => reject(new Error('无法读取视频')));
      video.src = address;
    });
    if (video.videoWidth === 0) throw new Error('无法读取视频画面');
    const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight);
    canvas.getContext('2d')!.drawImage(video, 0, 0);
    return URL.createObjectURL(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.8 }));
  } finally {
    video.removeAttribute('src');
    video.load();
  }
}
