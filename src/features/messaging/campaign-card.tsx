/*
 * Shows one e-mail campaign as a card with its subject, time, status, four counts and last error.
 * All of it follows from the campaign passed in, and the card keeps no state. If some e-mails have
 * failed, a button offers to send them again; the parent does the work and says through `retrying`
 * when it is under way.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { colorOf, HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatNumber } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import type { EmailCampaign } from './campaigns'
import { NoteBox } from './note-box'

/**
 * The order of the checks decides the label. Waiting e-mails come first: 3 sent, 2 failed and 1
 * pending still counts as waiting. Once none are pending, 3 sent and 0 failed is sent, 3 sent and
 * 2 failed is partly sent, and 0 sent and 2 failed is a failure.
 */
function campaignStatus({ sent, failed, pending }: EmailCampaign) {
  if (pending > 0) return { label: 'في الانتظار', color: HUES.brightAmber }
  if (failed === 0) return { label: 'أُرسل', color: 'success' }
  return { label: sent === 0 ? 'فشل الإرسال' : 'أُرسل جزئياً', color: 'destructive' }
}

/**
 * An error that contains 403 or "testing emails" is replaced by an explanation in Arabic: sending
 * is limited to one address until the sending domain is verified. Other errors are shown as they
 * came.
 */
const explained = (error: string) =>
  /403|testing emails/.test(error)
    ? 'الوضع التجريبي لـ Resend: الإرسال مقتصر على عنوان واحد. يجب توثيق نطاق الإرسال لدى Resend قبل الإرسال إلى الجميع.'
    : error

type CampaignCardProps = { campaign: EmailCampaign; retrying: boolean; onRetry: () => unknown }

export function CampaignCard({ campaign, retrying, onRetry }: CampaignCardProps) {
  const { subject, refAt, total, sent, pending, failed, lastError } = campaign
  // The dot and the badge both take their colour from this one result, so they cannot disagree.
  const status = campaignStatus(campaign)
  return (
    <Card role="group" aria-label={subject} style={styles.card}>
      <Row>
        <View style={[styles.dot, { backgroundColor: colorOf(status.color) }]} />
        <Text weight="bold" size={15} numberOfLines={2} style={styles.grow}>
          {subject}
        </Text>
      </Row>
      <Row>
        <Text size={12} color="mutedForeground" style={styles.grow}>
          {formatDate(refAt)}
        </Text>
        <Badge size="sm" {...status} />
      </Row>
      <FigureTiles
        narrow
        figures={[
          { label: 'إجمالي', value: formatNumber(total) },
          { label: 'أُرسل', value: formatNumber(sent), color: 'success' },
          { label: 'انتظار', value: formatNumber(pending), color: HUES.brightAmber },
          { label: 'فشل', value: formatNumber(failed), color: 'destructive' },
        ]}
      />
      {lastError ? (
        <NoteBox icon="alert-circle" color="danger" lines={3}>
          {explained(lastError)}
        </NoteBox>
      ) : null}
      {failed > 0 ? (
        <Button
          variant="outline"
          color="destructive"
          label={retrying ? 'جاري إعادة المحاولة...' : `إعادة إرسال الفاشل (${failed})`}
          icon={
            retrying ? (
              <ActivityIndicator size={16} color={colorOf('destructive')} />
            ) : (
              <Icon name="refresh-cw" size={16} color="destructive" />
            )
          }
          disabled={retrying}
          onPress={() => onRetry()}
        />
      ) : null}
    </Card>
  )
}

/**
 * The dot's radius is half its side, 5 of 10, which makes it a circle.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  grow: { flex: 1 },
})
