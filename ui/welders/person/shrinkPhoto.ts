/** A picture of an ID photo's size as a data URL, small enough to stand in the record. `longest` is its longer side in px. */
export async function shrinkPhoto(file: File, longest = 160): Promise<string> {
  const url = URL.createObjectURL(file);
  try {
    const image = new Image();
    image.src = url;
    await image.decode();
    const { naturalWidth, naturalHeight } = image;
    const scale = Math.min(1, longest / Math.max(naturalWidth, naturalHeight));
    const side = (length: number) => Math.max(1, Math.round(length * scale)); // a very long picture has some height left
    const canvas = Object.assign(document.createElement('canvas'), {
      width: side(naturalWidth),
      height: side(naturalHeight),
    });
    const paper = canvas.getContext('2d');
    if (!paper) throw new Error('No canvas.');
    paper.imageSmoothingQuality = 'high';
    paper.fillStyle = 'white'; // a JPEG would show what is transparent as black
    paper.fillRect(0, 0, canvas.width, canvas.height);
    paper.drawImage(image, 0, 0, canvas.width, canvas.height);
    return canvas.toDataURL('image/jpeg', 0.82);
  } finally {
    URL.revokeObjectURL(url);
  }
}
