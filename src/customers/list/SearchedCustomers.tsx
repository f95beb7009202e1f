import { useState } from 'react';
import { CustomerBoard } from '#/customers/list/CustomerBoard';
import { CustomerCards, type CustomerListProps } from '#/customers/list/CustomerCards';
import { useCustomerSearch } from '#/customers/useCustomerSearch';
import { useIsWideLayout } from '#/kit/useIsWideLayout';

/** Apart from the page, which needn't be drawn anew with every letter. */
export function SearchedCustomers(list: Omit<CustomerListProps, 'query' | 'onSearch' | 'results'>) {
  const [query, setQuery] = useState('');
  const results = useCustomerSearch(query);
  const List = useIsWideLayout() ? CustomerBoard : CustomerCards;
  return <List {...list} query={query} onSearch={setQuery} results={results} />;
}
