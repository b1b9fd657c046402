/*
 * Computes a completion rate and chooses the tone for a rate.
 */
import { cappedPercent } from '@/lib/amount'

export const completionRate = (completed: number, open: number) =>
  cappedPercent(completed, completed + open)

/**
 * Each bound belongs to the better tone: 75 is a success, 50 a warning.
 */
export const toneOf = (rate: number) => (rate >= 75 ? 'success' : rate >= 50 ? 'warning' : 'danger')
