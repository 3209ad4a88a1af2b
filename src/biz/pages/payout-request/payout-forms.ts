/** What a host fills in who is not paid through PayPal. The hint is also the message about an empty field. */
export const TYPED_FIELDS = {
  paypal: [],
  bank_account: [
    { name: 'account_number', label: 'ACCOUNT_NUMBER', hint: 'PAYOUT_ERRO_ACCOUNT_NUMBER', maxlength: 250 },
    { name: 'account_holder_name', label: 'ACCOUNT_HOLDER_NAME', hint: 'PAYOUT_ERRO_HOLDER_NAME', maxlength: 150 },
    { name: 'bank_address', label: 'BANK_ADDRESS', hint: 'PAYOUT_ERRO_BANK_ADDRESS', maxlength: 350 },
    { name: 'routing_number', label: 'ABA_ROUTING_NUMBER', hint: 'PAYOUT_ERRO_ABA_ROUTING_NUMBER', maxlength: 150 },
  ],
  cheque: [
    { name: 'beneficiary_name', label: 'BENEFICIARY_NAME', hint: 'PAYOUT_ERRO_BENEFICIARY_NAME', maxlength: 50 },
  ],
} as const;

/** What a host chooses about a bank account. */
export const ACCOUNT_CHOICES = [
  {
    name: 'account_holder_type',
    label: 'ACCOUNT_HOLDER_TYPE',
    options: [
      { value: 'corporation', text: 'CORPORATION' },
      { value: 'individual', text: 'INDIVIDUAL' },
    ],
  },
  {
    name: 'account_type',
    label: 'ACCOUNT_TYPE',
    options: [
      { value: 'checking', text: 'CHECKING' },
      { value: 'savings', text: 'SAVING' },
    ],
  },
] as const;
