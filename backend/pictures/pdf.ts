/** A PDF with one page, filled by a JPEG. */
export function toPdf(jpeg: Buffer, { width, height }: { width: number; height: number }) {
  const stream = (facts: string, bytes: string) =>
    `<<${facts}/Length ${bytes.length}>>\nstream\n${bytes}\nendstream`
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    `<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${width} ${height}]/Resources<</XObject<</Sheet 5 0 R>>>>/Contents 4 0 R>>`,
    stream('', `${width} 0 0 ${height} 0 0 cm /Sheet Do`),
    stream(
      `/Subtype/Image/Width ${width}/Height ${height}/ColorSpace/DeviceRGB/BitsPerComponent 8/Filter/DCTDecode`,
      jpeg.toString('latin1'),
    ),
  ]
  // in Latin-1 each character is one byte, so string lengths are byte offsets
  let file = '%PDF-1.4\n'
  let table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`
  for (const [index, object] of objects.entries()) {
    table += `${String(file.length).padStart(10, '0')} 00000 n \n`
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
  }
  const trailer = `trailer\n<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF\n`
  return new Uint8Array(Buffer.from(file + table + trailer, 'latin1'))
}
