/*
 * Lets many sell buttons share a single sale form. A button hands its target and currency through
 * context to the surrounding `DirectSales`, which stores them and shows the form. The form's
 * target is recomputed from the current `stock` on each render, so the sale follows newer amounts
 * while it is open.
 */
import { createContext, type ReactNode, use, useState } from 'react'
import { getCurrencySymbol } from '@/lib/currencies'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { type DirectSellTarget, withNewestStock } from './stock'
import type { ProjectInventory } from './stock-rows'
import { STOCK_SALE_TITLE, StockSaleForm } from './stock-sale-form'

type Offered = { target: DirectSellTarget; currency?: string | null }

/**
 * Null by default, which is how a button outside `DirectSales` knows that it has nothing to open.
 */
const OpenSale = createContext<((offered: Offered) => void) | null>(null)

type DirectSalesProps = { stock: ProjectInventory[]; children: ReactNode }

/** Wraps a list of stock and draws its one sale form, which stays open if a row disappears. */
export function DirectSales({ stock, children }: DirectSalesProps) {
  // Closing changes `visible` but keeps `chosen`, so the form stays mounted with its target; it is
  // first mounted when a sale is opened.
  const [chosen, setChosen] = useState<Offered>()
  const [visible, setVisible] = useState(false)
  const open = (offered: Offered) => {
    setChosen(offered)
    setVisible(true)
  }
  return (
    <OpenSale value={open}>
      {children}
      {chosen ? (
        <StockSaleForm
          target={withNewestStock(chosen.target, stock)}
          symbol={getCurrencySymbol(chosen.currency)}
          visible={visible}
          onClose={() => setVisible(false)}
        />
      ) : null}
    </OpenSale>
  )
}

type DirectSellButtonProps = Offered & { enabled?: boolean; label?: string }

/** Opens the sale of one stock; hidden while that is empty. */
export function DirectSellButton({
  target,
  currency,
  enabled = true,
  label = STOCK_SALE_TITLE,
}: DirectSellButtonProps) {
  const open = use(OpenSale)
  // `Number` covers amounts stored as text: '0', an empty text, null and undefined all give 0 or
  // NaN and hide the button.
  if (!open || !enabled || target.isUnsellable || !Number(target.currentStock)) return null
  return (
    <Button
      label={label}
      size="sm"
      icon={<Icon name="shopping-cart" size={14} color="primaryForeground" />}
      onPress={() => open({ target, currency })}
    />
  )
}
