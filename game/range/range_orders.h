#pragma once

#include <string_view>

// What can be asked for on the range, in words: from the command line, from the desk and from
// tests.
//     ObeyOrders("give 1000410; enemy 1101 4 0; wait 2; wave Desert 7");
// What isn't understood is logged as an error, together with all orders that there are.
void ObeyOrders(std::string_view orders);
