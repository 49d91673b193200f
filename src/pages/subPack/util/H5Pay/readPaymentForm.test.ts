/*
 * Checks which parts of a provider's markup survive in the rebuilt form, and which texts give no
 * form at all.
 */
import { expect, it } from 'vitest'
import { readPaymentForm } from './readPaymentForm'

it('keeps the address and the plain fields of the first form', () => {
  const form = readPaymentForm(`<script>steal()</script><img src=x onerror="steal()">
    <form action="https://pay.example/gateway?charset=utf-8" method="post" onsubmit="steal()" target="_top">
      <input type="hidden" name="biz_content" value='{"total_amount":"38.00"}' onfocus="steal()">
      <input name="submit" type="submit" value="支付">
      <input name="method" value="trade.pay">
      <input name="sign" value="a+b/c=">
    </form><form action="https://other.example"></form><script>document.forms[0].submit()</script>`)!
  expect([form.getAttribute('action'), form.getAttribute('method')]).toEqual(['https://pay.example/gateway?charset=utf-8', 'post'])
  expect(form.innerHTML).not.toMatch(/steal|script|支付/)
  // The submit button is left out by its type; a field of that name would hide the form's own
  // `submit` method. The field called `method` stays.
  expect([...new FormData(form)]).toEqual([['biz_content', '{"total_amount":"38.00"}'], ['method', 'trade.pay'], ['sign', 'a+b/c=']])
})

// In turn: no text, no form, an address that is not http, and a form without an address.
it.each(['', '<p>支付</p>', '<form action="javascript:steal()"></form>', '<form><input name="a"></form>'])('takes nothing from %j', (markup) => {
  expect(readPaymentForm(markup)).toBeUndefined()
})
