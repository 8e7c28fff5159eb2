// What every unit test finds in place.
