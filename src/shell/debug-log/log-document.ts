/*
 * Turns log entries into a text file, its name and an HTML page for printing. The results depend
 * only on the entries and the time passed in, and the entries keep the order they come in. The
 * page escapes the time, tag and data of an entry, while the text file holds them as they are.
 */
import { escapeHtml } from '@/lib/text/html'
import type { DiagnosticLogEntry } from '@/lib/log'

/** The date and time of an entry, for people: no "T", no time zone. */
const timeOf = ({ ts }: DiagnosticLogEntry) => ts.slice(0, 23).replace('T', ' ')

/**
 * UTC to the minute, without colons, which some file systems refuse: 07:08:09 gives `07-08`. Two
 * exports within one minute get the same name.
 */
export const logFileName = (now: Date) =>
  `tarvio_log_${now.toISOString().slice(0, 16).replace(/[T:]/g, '-')}.txt`

/**
 * Padding lines the data up in one column, but a tag of more than 36 characters pushes its own
 * data further right.
 */
const textLine = (entry: DiagnosticLogEntry) =>
  `[${timeOf(entry)}]  ${entry.tag.padEnd(36)}${entry.data === undefined ? '' : `  ${entry.data}`}`

/** The log as a text file, oldest entry first. */
export const logAsText = (entries: DiagnosticLogEntry[], now: Date) => `# TARVIO Diagnostic Log
# Exported: ${now.toISOString()}
# Entries: ${entries.length}
# Format: [timestamp] TAG  {json_data}
# ${'─'.repeat(41)}
${entries.map(textLine).join('\n')}
`

/**
 * Errors are tested first, so `LOADING_ERROR` is red and not amber.
 */
const printedColor = (tag: string) =>
  /ERROR|EXCEPTION|TIMEOUT/.test(tag)
    ? '#dc2626'
    : /REDIRECT|LOADING/.test(tag)
      ? '#d97706'
      : '#15803d'

/**
 * Missing data gives an empty cell, so each row has as many cells as the head.
 */
const tableRow = (entry: DiagnosticLogEntry) => `<tr>
<td class="time">${escapeHtml(timeOf(entry))}</td>
<td style="color: ${printedColor(entry.tag)}"><b>${escapeHtml(entry.tag)}</b></td>
<td class="data">${escapeHtml(entry.data ?? '')}</td>
</tr>`

/** The log as a page for printing, oldest entry first. */
export const logAsPage = (entries: DiagnosticLogEntry[], now: Date) => `<!doctype html>
<html lang="en" dir="ltr">
<head>
<meta charset="utf-8">
<title>TARVIO Diagnostic Log</title>
<style>
@page { margin: 0 }
body { margin: 0; padding: 24px; background: #0a0f0a; color: #e5e7eb; font: 10px/1.5 monospace; -webkit-print-color-adjust: exact; print-color-adjust: exact }
h1 { margin: 0 0 4px; font-size: 16px }
table { width: 100%; margin-top: 16px; border-collapse: collapse }
th, td { padding: 4px 6px; text-align: start; vertical-align: top; overflow-wrap: anywhere }
tr:nth-child(even) td { background: #161d16 }
.time { white-space: nowrap }
.data { color: #9ca3af; font-size: 9px }
</style>
</head>
<body>
<h1>TARVIO Diagnostic Log</h1>
<div>Exported: ${now.toISOString()}&nbsp;|&nbsp;Entries: ${entries.length}</div>
<table>
<thead><tr><th>Time</th><th>Event</th><th>Data</th></tr></thead>
<tbody>
${entries.map(tableRow).join('\n')}
</tbody>
</table>
</body>
</html>`
