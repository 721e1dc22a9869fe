#pragma once

void RegisterActions();
